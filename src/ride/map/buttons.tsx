/*
 * Holds two groups of map buttons, one for a rider under guidance and one for a rider whom an
 * event watches. Both return bare fragments, so the caller's container lays the buttons out. The
 * voice setting lives in the group itself, through useVoice. The map's direction and the sharing
 * state come in as props, so their buttons change only when the parent renders with new ones.
 */
import { setLiveTransmit } from '@/recording';
import { canSpeak } from '@/recording/guide/voice';
import { C, HUE } from '@/ui/theme';

import { watchingEvent } from '../context';
import { type Ride, type RideState } from '../ride';
import { TEAL } from '../route/GuideRow';
import { SosControl } from '../sos/SosButton';
import { useVoice } from './choices';
import { MapButton } from './MapButton';

type GuideButtonsProps = { headingUp: boolean; square: boolean; onToggleMode: () => void };

/** For a rider who is being led: the voice, and which way the map is turned. */
export function GuideButtons({ headingUp, square, onToggleMode }: GuideButtonsProps) {
  // Called even where canSpeak is false: hooks must run in the same order at every render, so only
  // the button depends on it.
  const [speaks, toggleVoice] = useVoice();
  return (
    <>
      {canSpeak ? (
        <MapButton
          label="Голосовые подсказки"
          icon={speaks ? 'volume-high' : 'volume-mute'}
          color={speaks ? TEAL : C.mu}
          checked={speaks}
          square={square}
          onPress={toggleVoice}
        />
      ) : null}
      <MapButton
        label={
          headingUp
            ? 'Карта по ходу движения. Переключить на север вверху'
            : 'Карта: север вверху. Переключить на ход движения'
        }
        icon={headingUp ? 'arrow-up' : undefined}
        letter="С"
        square={square}
        onPress={onToggleMode}
      />
    </>
  );
}

/**
 * The caller passes transmitOff as on: a hidden rider (true) asks to be shown (true), a visible
 * one (false) to be hidden.
 */
function showMe(ride: Ride, on: boolean): void {
  // Looks once more when the call has succeeded; a rejection is dropped without a second look.
  setLiveTransmit(on).then(ride.look, () => {});
  ride.look(); // the switch is thrown before the first position has gone
}

/** For a rider whom an event's people watch: calling them, and hiding from them. */
export function EventButtons({ ride, now, unified }: { ride: Ride; now: RideState; unified: boolean }) {
  const { recording, transmitOff, transmitRevoked } = now.reading;
  const eventId = watchingEvent(now.kind, now.context);
  // Both conditions are needed for either button. A revoked transmission then takes away only the
  // switch, and the call for help stays.
  if (!recording || !eventId) return null;
  return (
    <>
      {unified ? <SosControl eventId={eventId} compact onHeld={ride.callHelp} /> : null}
      {transmitRevoked ? null : (
        <MapButton
          label="Показывать меня онлайн"
          icon={transmitOff ? 'eye-off' : 'eye'}
          color={transmitOff ? C.mu2 : HUE.green}
          marked={transmitOff}
          checked={!transmitOff}
          onPress={() => showMe(ride, transmitOff)}
        />
      )}
    </>
  );
}
