import { useCallback, useMemo, useState } from 'react';
import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { listOf, type Sent } from '@/core/api/record';
import { useLastDefined } from '@/core/load/previous';
import { useApi } from '@/core/load/useApi';
import { type Badge } from '@/passport/badges/badge';
import { BadgeSheet } from '@/passport/badges/BadgeSheet';
import { haptic } from '@/platform/device/haptics';
import { ChipRow } from '@/ui/controls/ChipRow';
import { LoadFailed } from '@/ui/LoadFailed';
import { FadeInUp } from '@/ui/motion/FadeInUp';
import { Screen, ScreenScroll } from '@/ui/screen';
import { useErrorToast } from '@/ui/screen/useErrorToast';
import { Spinner } from '@/ui/Spinner';

import { useRideImport } from '../import/useRideImport';
import { Awards, hasAwards } from './Awards';
import { EmptySeason, PlanCard, RatingCard, SeasonPlaceholder } from './cards';
import { HeatMap } from './HeatMap';
import { OutingList } from './OutingList';
import { type DateFilter, toggled } from './outings';
import { PendingTracks } from './PendingTracks';
import { type AchievementsOverview, ALL_TIME, type SeasonActivity } from './records';

const FIRST_ROWS = 10;
const MORE_ROWS = 20;

const thisYear = () => String(new Date().getFullYear());

const chipsOf = ({ seasons }: SeasonActivity) => [
  ...(seasons?.length ? seasons : [thisYear()]).map((year) => ({
    key: String(year),
    label: `Сезон ${year}`,
  })),
  { key: ALL_TIME, label: 'Всё время' },
];

/** Which outings the list shows: of which season, of which day or month, and how many. */
function useChoice() {
  const [choice, setChoice] = useState(() => ({
    season: thisYear(),
    filter: null as DateFilter | null,
    rowCount: FIRST_ROWS,
  }));
  return {
    ...choice,
    pickSeason(season: string) {
      if (season !== choice.season) setChoice({ season, filter: null, rowCount: FIRST_ROWS });
    },
    pickHeat: useCallback((picked: DateFilter) => {
      haptic('selection');
      setChoice(({ season, filter }) => ({ season, filter: toggled(filter, picked), rowCount: FIRST_ROWS }));
    }, []),
    showMore() {
      haptic('selection');
      setChoice((now) => ({ ...now, rowCount: now.rowCount + MORE_ROWS }));
    },
  };
}

/** Until the server has told, nobody is urged. */
function useNeedsPlan(): boolean {
  const { data } = useApi<Sent<{ events: { type?: string }[] }>>('/events/my/organizer', {
    maxAgeMs: 60_000,
    onFocus: false,
  });
  return data !== undefined && !listOf(data.events).some(({ type }) => type === 'FRIENDLY');
}

/** The rider's own record of riding. `embedded`: inside another tab, under that tab's header. */
export function SeasonPane({ embedded = false }: { embedded?: boolean }) {
  const { season, filter, rowCount, pickSeason, pickHeat, showMore } = useChoice();
  const {
    data,
    error,
    loading,
    reload: reloadSeason,
  } = useApi<SeasonActivity>(apiPath`/profile/activity?season=${season}`, { maxAgeMs: 20_000 });
  // Until a season has come, or when it does not, the one before stays, and under its own name.
  const shown = useLastDefined(useMemo(() => data && { season, activity: data }, [season, data]));
  const awards = useApi<AchievementsOverview>('/profile/achievements', { maxAgeMs: 60_000 });
  const needsPlan = useNeedsPlan();
  const [badge, setBadge] = useState<Badge | null>(null);
  useErrorToast(shown ? error : null);

  const reload = () => {
    void awards.reload();
    return reloadSeason();
  };
  const [importing, importRide] = useRideImport(reload);
  const hasFailed = !shown && Boolean(error);

  const pane = shown ? (
    <ScreenScroll onRefresh={reload}>
      <PendingTracks onChanged={reload} />
      <FadeInUp style={styles.chips}>
        <ChipRow items={chipsOf(shown.activity)} value={season} onChange={pickSeason} />
      </FadeInUp>
      {shown.activity.totals?.outings ? (
        <>
          <FadeInUp delay={140}>
            <HeatMap {...shown} filter={filter} onPick={pickHeat} />
          </FadeInUp>
          <FadeInUp delay={240}>
            <OutingList
              filter={filter}
              rowCount={rowCount}
              importing={importing}
              season={shown.season}
              days={listOf(shown.activity.days)}
              onImport={importRide}
              onPick={pickHeat}
              onMore={showMore}
            />
          </FadeInUp>
        </>
      ) : (
        <EmptySeason importing={importing} onImport={importRide} />
      )}
      {needsPlan ? (
        <FadeInUp delay={260}>
          <PlanCard />
        </FadeInUp>
      ) : null}
      {hasAwards(awards.data) ? (
        <FadeInUp delay={280}>
          <Awards overview={awards.data} onOpen={setBadge} />
        </FadeInUp>
      ) : null}
      <FadeInUp delay={320}>
        <RatingCard />
      </FadeInUp>
      <BadgeSheet badge={badge} onClose={() => setBadge(null)} />
    </ScreenScroll>
  ) : hasFailed ? (
    <ScreenScroll>
      <PendingTracks onChanged={reload} />
      <LoadFailed title="Не удалось загрузить активность" busy={loading} onRetry={reload} />
    </ScreenScroll>
  ) : (
    <SeasonPlaceholder />
  );

  if (embedded) return pane;
  return (
    <Screen
      tab="activity"
      title={hasFailed ? null : 'Моя активность'}
      right={shown && loading ? <Spinner /> : null}
    >
      {pane}
    </Screen>
  );
}

export const Activity = () => <SeasonPane />;

const styles = StyleSheet.create({ chips: { marginHorizontal: -16 } });
