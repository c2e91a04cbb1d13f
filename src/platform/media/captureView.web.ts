// The phone's package squeezes photos here, and paints white what should be transparent.
import { emojiStyle } from '../screen/emoji.web';
import { type CaptureView } from './captureView.types';

export const captureView: CaptureView = async (view, { format = 'png', quality = 0.92, width } = {}) => {
  const { domToBlob } = await import('modern-screenshot');
  const element = view as unknown as HTMLElement;
  const picture = await domToBlob(element, {
    type: format === 'png' ? 'image/png' : 'image/jpeg',
    quality,
    scale: width ? width / element.offsetWidth : devicePixelRatio,
    onCreateForeignObjectSvg: (svg) => svg.append(emojiStyle()),
  });
  return URL.createObjectURL(picture);
};
