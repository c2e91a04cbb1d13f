/*
 * Draws the panel as it stands before a recording: a title, a hint, readiness chips, an optional
 * route button and the button held to start. The wording follows from the kind of recording, from
 * whether the context has an event, and from the `unified` flag. Little room takes parts away:
 * `tight` drops the badge and landscape drops the hint, while the title and the start stay.
 * Completing the hold calls `onStart`; nothing here changes the phase itself.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Icon } from '@/ui/Icon';
import { C, T, tone } from '@/ui/theme';

import { isFreeRide, isService } from '../context';
import { ReadyChips } from '../health/ReadyChips';
import { HoldStartButton } from '../HoldRing';
import { type RecordingKind, type RidePanelProps } from '../state';
import { RouteButton } from './Controls';

/**
 * The kind is asked first, so a route or a qualification keeps its title with or without an event.
 * For the remaining kind the event decides.
 */
function titleOf(kind: RecordingKind, forEvent: boolean): string {
  if (kind === 'route') return 'Эталон маршрута';
  if (kind === 'qualification') return 'Трек квалификации';
  return forEvent ? 'Запись заезда' : 'Личная поездка';
}

function hintOf(kind: RecordingKind, forEvent: boolean, unified: boolean): string {
  // Must come before the event check: a service recording belongs to an event too, and would
  // otherwise promise a live broadcast.
  if (isService(kind)) {
    return 'Служебная запись для события: без трансляции, трек сохранится в настройках события.';
  }
  // Here and below `unified` changes the wording, not the case that is chosen.
  if (forEvent) {
    return unified
      ? 'Трек и трансляция геопозиции для события. Запись можно остановить в любой момент.'
      : 'Трек и трансляция геопозиции для события. Остановить можно в любой момент.';
  }
  return unified
    ? 'Поездка вне мероприятия. Трек и километры сохраняются в вашей активности и видны только вам.'
    : 'Покатушка вне мероприятия. Трек и километры — в вашу активность, видно только вам.';
}

/** Before the recording: what it will be, and the hold that starts it. */
export function Preparation(props: RidePanelProps & { tight: boolean }) {
  // RidePanel passes `tight` as true in landscape, so there the badge and the hint both go.
  const { kind, context, reading, health, unified, landscape, tight, onStart } = props;
  // An event is recognised by its id, not by the kind: a ride with a null id is described as
  // personal.
  const forEvent = context.eventId !== null;
  return (
    <View style={styles.middle}>
      {tight ? null : (
        <View style={styles.badge}>
          <Icon name="navigate" size={24} color="#04342c" />
        </View>
      )}
      <Text role="heading" style={styles.title}>
        {titleOf(kind, forEvent)}
      </Text>
      {landscape ? null : (
        <Text maxFontSizeMultiplier={1.2} style={styles.hint}>
          {hintOf(kind, forEvent, unified)}
        </Text>
      )}
      <ReadyChips acc={reading.acc} health={health} />
      {isFreeRide(kind, context) ? (
        <View style={styles.route}>
          <RouteButton
            place="preparation"
            hasRoute={props.hasRoute}
            busy={props.readsFile}
            unified={unified}
            onPress={props.onChooseRoute}
          />
        </View>
      ) : null}
      <View style={styles.start}>
        <HoldStartButton onComplete={onStart} />
      </View>
      <Text style={styles.caption}>
        {unified ? 'Удерживайте для старта записи' : 'Удерживайте, чтобы начать'}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  middle: { alignItems: 'center', paddingTop: 10 },
  badge: {
    width: 48,
    height: 48,
    borderRadius: 24,
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: 10,
    backgroundColor: '#14b8a6',
  },
  title: { ...T.text.title, textAlign: 'center', color: C.text },
  hint: { ...T.text.body, textAlign: 'center', maxWidth: 340, marginTop: 6, color: C.mu },
  route: { flexDirection: 'row', width: 230, marginTop: 10 },
  start: { marginTop: 14, marginBottom: 10 },
  caption: { ...T.text.h2, color: tone('#2dd4bf', '#0f6b61') },
});
