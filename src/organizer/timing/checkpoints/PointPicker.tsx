import { type LatLng } from '@/geo/distance';
import { type OstraMapProps } from '@/maps/view/types';
import { Button } from '@/ui/controls/Button';

import { MapWindow } from '../MapWindow';
import { type PointEditing } from './editing';
import { snapToTrack } from './points';

type PointPickerProps = Pick<OstraMapProps, 'checkpoints' | 'gpxPoints' | 'gpxTracks'> & {
  editing: PointEditing;
  eventId: string;
  snapTo: readonly LatLng[] | undefined;
};

/** Puts the edited point on the track. Nothing is saved here. */
export const PointPicker = ({ editing, eventId, snapTo, ...drawn }: PointPickerProps) => (
  <MapWindow
    visible={editing.stage === 'map'}
    onClose={editing.closeMap}
    eventId={eventId}
    title="Карта"
    subtitle="Нажмите на карту чтобы указать точку"
    right={<Button small label="Готово" onPress={editing.closeMap} />}
    map={{
      ...drawn,
      selectMode: true,
      selectedPoint: editing.point,
      onMapPress: (tap) => editing.place(snapToTrack(tap, snapTo)),
    }}
  />
);
