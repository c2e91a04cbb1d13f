/*
 * Draws one rider of a carousel as a card that opens the rider's passport. One table of statistics
 * feeds both the footer and the spoken label, so what is seen and what is read aloud cover the
 * same three numbers in the same order. City and bike share a line, with a general phrase when
 * both are empty.
 */
import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { dotted } from '@/core/text/names';
import { counted } from '@/core/text/numbers';
import { Icon } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { Avatar } from '@/ui/media/Avatar';
import { C, C_DARK, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type CarouselRider } from '../records';
import { fmtNum } from './cardTexts';
import { CardFoot, CardLine, StripCard } from './strip';

/**
 * Russian needs three forms of a counted noun: 1 лайк, 2 лайка, 5 лайков.
 */
type Forms = readonly [one: string, few: string, many: string];

/**
 * `as const` keeps the field names literal, so `item[field]` is checked against the rider type,
 * while `satisfies` checks the shape without widening it. A new row here appears in the footer and
 * in the label alike.
 */
const STATS = [
  { field: 'followers', icon: 'people', forms: ['подписчик', 'подписчика', 'подписчиков'] },
  { field: 'posts', icon: 'images', forms: ['публикация', 'публикации', 'публикаций'] },
  { field: 'likes', icon: 'heart', forms: ['лайк', 'лайка', 'лайков'] },
] as const satisfies { field: string; icon: string; forms: Forms }[];

export function RiderCard({ item }: { item: CarouselRider }) {
  // The footer shows bare numbers beside icons, so the words are supplied here. A missing number
  // is spoken as 0.
  const spoken = STATS.map(({ field, forms }) => counted(item[field] ?? 0, ...(forms as Forms))).join(', ');
  return (
    <StripCard
      to={apiPath`/passport/${item.id}`}
      label={`Паспорт райдера: ${item.name ?? ''}. ${spoken}`}
      style={styles.card}
    >
      <Row style={styles.top}>
        <Avatar uri={item.avatarUrl} name={item.name} size={44} />
        {item.number ? (
          <Column style={styles.plate}>
            <Txt weight="900" color={C_DARK.bg} style={T.text.num}>
              {item.number}
            </Txt>
          </Column>
        ) : null}
      </Row>
      <Txt weight="800" lines={2}>
        {item.name}
      </Txt>
      <CardLine
        icon={item.city ? 'location' : undefined}
        text={dotted(item.city, item.bike) || 'Райдер сообщества'}
      />
      <CardFoot>
        {STATS.map(({ field, icon }) => (
          <Row key={field} grow gap={3} style={styles.stat}>
            <Icon name={icon} size={11} color={C.mu2} />
            <Txt kind="micro" lines={1}>
              {fmtNum(item[field])}
            </Txt>
          </Row>
        ))}
      </CardFoot>
    </StripCard>
  );
}

/**
 * The number plate takes both its ground and its digits from `C_DARK` instead of `C`. They are a
 * contrasting pair: moving one alone to the other palette could make the number unreadable.
 */
const styles = StyleSheet.create({
  card: { width: 158, minHeight: 164 },
  top: { alignItems: 'flex-start', justifyContent: 'space-between' },
  plate: {
    paddingHorizontal: 7,
    borderRadius: 7,
    borderWidth: 1,
    borderColor: C.brd2,
    backgroundColor: C_DARK.text,
  },
  stat: { justifyContent: 'center' },
});
