import { Button } from '@/ui/controls/Button';
import { Column, SectionTitle } from '@/ui/layout';
import { ShimmerList } from '@/ui/lux';
import { FadeInUp } from '@/ui/motion/FadeInUp';

import { Attention } from './Attention';
import { ClubQuickCard, ClubRow } from './ClubQuickCard';
import { ClubTiles, FIND_A_CLUB, openCatalogue } from './ClubTiles';
import { toDiscover } from './hub';
import { type useHub } from './useHub';

const ToCatalogue = ({ label }: { label: string }) => (
  <Button small look="link" label={label} spoken={FIND_A_CLUB} onPress={openCatalogue} />
);

/** The hub's half about clubs and teams. */
export function Communities({ hub }: { hub: ReturnType<typeof useHub> }) {
  const { mine, first, loading } = hub;
  const open = toDiscover(hub.all, mine);

  const own = first ? (
    <>
      <ClubQuickCard key={first.id} t={first} barriers={hub.barriers} fin={hub.fin} />
      {mine.map((t) => (t === first ? null : <ClubRow key={t.id} t={t} />))}
    </>
  ) : (
    <ClubTiles teams={open} />
  );
  return (
    <>
      <FadeInUp>
        <Column>
          <SectionTitle right={first ? <ToCatalogue label="Найти клуб" /> : null}>
            {first ? 'Мои клубы и команды' : 'Популярные клубы и команды'}
          </SectionTitle>
          {loading ? <ShimmerList count={1} height={64} /> : own}
        </Column>
      </FadeInUp>
      {!loading && first && open.length > 0 ? (
        <FadeInUp delay={60}>
          <SectionTitle right={<ToCatalogue label="Все" />}>Открытые клубы</SectionTitle>
          <ClubTiles teams={open} />
        </FadeInUp>
      ) : null}
      <Attention inbox={hub.inbox} reload={hub.reload} />
    </>
  );
}
