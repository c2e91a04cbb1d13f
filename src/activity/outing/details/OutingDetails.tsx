/*
 * Lays out the cards of one outing from its loaded record and the analysis of its track. Whether
 * the outing is an event result and whether it counts as a race decide which cards appear, and the
 * others depend on data being there. Changes travel back by two ways: `reload` after the event
 * binding or the engine hours are saved, and `looking.selectKm` when a kilometre is chosen on the
 * score card. The chosen kilometre itself lives in the `looking.look` store, which `Score`
 * subscribes to.
 */
import { router } from 'expo-router';

import { apiPath } from '@/core/api/apiPath';
import { useStore } from '@/core/state/store';
import { Panel } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { RideEventBlock } from '../../binding/RideEventBlock';
import { RideHoursReminder } from '../../binding/RideHoursReminder';
import { RideMovieCard } from '../../film/RideMovieCard';
import { type OutingRecord, type OutingRef } from '../../records';
import { type Analysis } from '../analysis';
import RideScoreCard from '../score/RideScoreCard';
import { type Sheets } from '../sheets/useSheets';
import { type Looking } from '../useLook';
import { outingType, tilesOf } from '../words';
import { ElevationSection } from './ElevationSection';
import { RaceResult, Tiles } from './figures';
import { PulseSection } from './PulseSection';

type OutingDetailsProps = {
  outing: OutingRef;
  record: OutingRecord;
  analysis: Analysis;
  looking: Looking;
  /**
   * Spread into the film card after `outing`, so a key present in both would come from here.
   */
  film: Sheets['film'];
  /**
   * Handed to both the event block and the hours reminder, because what they save is part of the
   * record shown here.
   */
  reload: () => void;
};

export function OutingDetails({ outing, record, analysis, looking, film, reload }: OutingDetailsProps) {
  const { stats, elevChart } = analysis;
  const { communityTrackId } = record;
  // Independent of `outing.isEvent`: a personal ride bound to a race is a race too. Such a ride
  // keeps the event block but loses the hours reminder, and the closing note about the full
  // protocol needs both flags.
  const isRace = outingType(record) === 'RACE';
  return (
    <>
      {outing.isEvent ? null : (
        <RideEventBlock rideId={outing.rideId} event={record.event} onChange={reload} />
      )}
      <Tiles tiles={tilesOf(record, stats)} />
      {outing.isEvent || isRace ? null : (
        <RideHoursReminder
          rideId={outing.rideId}
          motoHours={record.motoHours}
          motorcycleId={record.motorcycleId}
          durationS={record.movingTimeS || stats.movingSec || record.durationS}
          onSaved={reload}
        />
      )}
      {record._race ? <RaceResult record={record} race={record._race} /> : null}
      {elevChart ? (
        <ElevationSection
          analysis={analysis}
          elevChart={elevChart}
          looking={looking}
          eleSource={record.eleSource}
        />
      ) : null}
      <PulseSection record={record} analysis={analysis} />
      <Score record={record} looking={looking} />
      {analysis.hasTrack ? <RideMovieCard {...outing} {...film} /> : null}
      {communityTrackId ? (
        <Panel flush>
          <ListRow
            icon="checkmark-circle"
            color={C.grn}
            title="Трек на народной карте"
            spoken="Открыть трек на народной карте"
            onPress={() => router.navigate(apiPath`/track/${communityTrackId}`)}
          />
        </Panel>
      ) : null}
      {outing.isEvent && isRace ? (
        <Txt kind="note" center>
          Полный протокол и стартовую ведомость смотрите на странице события.
        </Txt>
      ) : null}
    </>
  );
}

/**
 * Subscribes to the look here and not in `OutingDetails`, so moving the map or profile does not by
 * itself re-render the whole stack. `RideScoreCard` is memoised and is drawn again when one of the
 * props passed here differs.
 */
function Score({ record, looking }: Pick<OutingDetailsProps, 'record' | 'looking'>) {
  const { kmSel } = useStore(looking.look);
  return <RideScoreCard score={record.score} date={record.startedAt} kmSel={kmSel} onKm={looking.selectKm} />;
}
