import { type View } from 'react-native';
import { captureRef } from 'react-native-view-shot';

import { type CaptureView } from './captureView.types';

const scaledTo = (view: View, width: number) =>
  new Promise<{ width: number; height: number }>((resolve) =>
    view.measure((_x, _y, own, height) => resolve({ width, height: Math.round((height * width) / own) })),
  );

export const captureView: CaptureView = async (view, { format = 'png', quality = 0.92, width } = {}) =>
  captureRef(view, { format, quality, result: 'tmpfile', ...(width ? await scaledTo(view, width) : null) });
