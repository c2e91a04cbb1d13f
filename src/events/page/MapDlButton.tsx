/*
 * Turns the state of an event's map pack into one of three link buttons, which share a single
 * press handler.
 */
import { Button } from '@/ui/controls/Button';
import { C, HUE } from '@/ui/theme';

import { type EventScreenContext } from '../context/context';

export function MapDlButton({
  mapPack,
  onDownloadMap,
}: Pick<EventScreenContext, 'mapPack' | 'onDownloadMap'>) {
  const link = { small: true, look: 'link', onPress: onDownloadMap } as const;
  if (mapPack.status === 'done')
    return <Button {...link} icon="cloud-done" color={HUE.green} label="Карта загружена" />;
  // Disabled so that a press cannot call onDownloadMap again while the percentage is still moving.
  if (mapPack.status === 'downloading')
    return <Button {...link} disabled color={HUE.green} label={`${mapPack.pct}% Скачать карту локации`} />;
  // Every status other than the two above ends here.
  return <Button {...link} icon="cloud-download-outline" color={C.mu} label="Скачать карту локации" />;
}
