import { type ReactNode } from 'react';

import { dotted } from '@/core/text/names';
import { ListRow, type ListRowProps } from '@/ui/ListRow';
import { Avatar } from '@/ui/media/Avatar';

import { Gauge } from './Gauge';
import { riderName } from './names';
import { type RiderStats } from './records';

type PersonRowProps = Omit<ListRowProps, 'title' | 'icon' | 'color' | 'left' | 'beside'> & {
  person: {
    name?: string | null;
    avatarUrl?: string | null;
    bike?: string | null;
    city?: string | null;
    stats?: RiderStats | null;
  };
  /** Where a screen has its own word for somebody without a name. */
  title?: string;
  /** Right behind the name. Else the gauge, when the row knows the readiness. */
  beside?: ReactNode;
  /** Of the avatar. */
  size?: number;
};

/** A rider in a list. `sub` is the bike and the city, unless it is given; `null` leaves it out. */
export function PersonRow({ person, title, sub, beside, size = 40, ...row }: PersonRowProps) {
  const ready = person.stats?.ready;
  return (
    <ListRow
      {...row}
      title={title ?? riderName(person)}
      sub={sub === undefined ? dotted(person.bike, person.city) : sub}
      left={<Avatar uri={person.avatarUrl} name={person.name} size={size} />}
      beside={beside === undefined && ready != null ? <Gauge n={ready} /> : beside}
    />
  );
}
