/*
 * Opens one event by the id in the route and picks the page that fits its type. EventScreen
 * normalises the parameters, OneEvent loads the context and shows a spinner or an error with a
 * retry until there is one, and Page then chooses the component. The context is handed down whole,
 * so the pages receive the same object.
 */
import { useLocalSearchParams } from 'expo-router';
import { StyleSheet } from 'react-native';

import { useGoBack } from '@/core/links/goBack';
import { useNow } from '@/core/load/useNow';
import { type PageProps } from '@/events/context/context';
import { useEventContext } from '@/events/context/useEventContext';
import { RaceEvent } from '@/race/v1/RaceEvent';
import { RaceEventV2 } from '@/race/v2/RaceEventV2';
import { FriendlyEvent } from '@/tours/friendly/FriendlyEvent';
import { TourEvent } from '@/tours/tour/TourEvent';
import { TrainingEvent } from '@/tours/training/TrainingEvent';
import { Button } from '@/ui/controls/Button';
import { Column } from '@/ui/layout';
import { Screen } from '@/ui/screen';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

function Page({ ctx }: PageProps) {
  useNow(); // each page asks the clock when it is drawn: its day begins, its recording opens
  if (ctx.event.type === 'FRIENDLY') return <FriendlyEvent ctx={ctx} />;
  if (ctx.event.type === 'TOUR') return <TourEvent ctx={ctx} />;
  if (ctx.event.type === 'TRAINING') return <TrainingEvent ctx={ctx} />;
  // Whatever is not one of the three types above lands here, an unknown type included, and raceV2
  // alone decides between the two race pages.
  return ctx.event.raceV2 ? <RaceEventV2 ctx={ctx} /> : <RaceEvent ctx={ctx} />;
}

function OneEvent({ id, stays }: { id: string; stays: boolean }) {
  const { ctx, error, retry } = useEventContext(id, stays);
  const goBack = useGoBack();
  // Checked before the error, so an event that is already at hand stays on the screen even if an
  // error is reported beside it.
  if (ctx) return <Page ctx={ctx} />;
  return (
    <Screen bare>
      <Column grow gap={12} style={styles.middle}>
        {error ? (
          <>
            <Txt kind="h1" color={C.accTxt} center>
              {error.message}
            </Txt>
            <Button label="Повторить" icon="refresh" onPress={retry} />
            <Button label="← Назад" look="plain" onPress={goBack} />
          </>
        ) : (
          <Spinner size="large" />
        )}
      </Column>
    </Screen>
  );
}

/** Where every card, link, push and code of an event leads. */
export function EventScreen() {
  const { id, stay } = useLocalSearchParams<{ id: string | string[]; stay?: string }>();
  // The route may give a string, an array or nothing. '7' and ['7', '8'] both lead to '7'; a
  // missing id is [undefined] after flat, so the default '' applies.
  const [first = ''] = [id].flat();
  // The key remounts OneEvent for another id, so no state of the previous event carries over. Any
  // non-empty stay counts as true, even '0'.
  return <OneEvent key={first} id={first} stays={Boolean(stay)} />;
}

const styles = StyleSheet.create({ middle: { justifyContent: 'center', padding: 32 } });
