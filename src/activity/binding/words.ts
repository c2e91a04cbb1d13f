import { own } from '@/core/ownKey';
import { dotted } from '@/core/text/names';
import { type IconName } from '@/ui/Icon';

import { type MyEventRide } from '../records';
import { dayLabel, kmLabel } from '../rides';
import { type RideCandidate } from './records';

type Source = { words: string; icon: IconName };

const BY_APP = 'записано приложением';
const OUTSIDE: Record<string, Source> = {
  WATCH: { words: 'записано часами', icon: 'watch-outline' },
  IMPORT: { words: 'из файла', icon: 'document-outline' },
};

export function boundRideRow({ source, startedAt, distanceM, boundAfterPublish }: MyEventRide) {
  const { words, icon }: Source = own(OUTSIDE, source ?? '') ?? {
    words: BY_APP,
    icon: source === 'APP' ? 'phone-portrait-outline' : 'navigate-outline',
  };
  return {
    icon,
    title: dotted(`Поездка ${dayLabel(startedAt)}`.trim(), kmLabel(distanceM)),
    sub: dotted(words, boundAfterPublish && 'добавлен после публикации'),
  };
}

export const candidateRideRow = ({ note, source, startedAt, distanceM }: RideCandidate) => ({
  title: dotted(note || 'Поездка', dayLabel(startedAt)),
  sub: dotted(kmLabel(distanceM), own(OUTSIDE, source ?? '')?.words),
  spoken: `Привязать поездку ${dayLabel(startedAt)}`,
});
