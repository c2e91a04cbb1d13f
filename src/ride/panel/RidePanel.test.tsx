/*
 * Renders the whole RidePanel and checks it through what the rider sees, presses or hears from a
 * screen reader. The tests start from one set of props, an upright personal recording in progress,
 * and override just what they are about. Many `getBy` calls stand without an `expect`, because
 * they throw when there is no single match and so are assertions themselves. State that must
 * survive is tested by rerendering, or by unmounting and rendering afresh.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { PERSONAL } from '../context';
import { NOTHING_YET } from '../reading';
import { type GuideLine } from '../route/guideLine';
import { type RidePanelProps } from '../state';
import { RidePanel } from './RidePanel';

const nothing = () => {};
/**
 * The distance and height are picked to be recognisable in labels: 14 530 m is read as 14.5 км,
 * and 187 as 187 м.
 */
const props: RidePanelProps = {
  phase: 'RECORDING',
  kind: 'ride',
  context: PERSONAL,
  reading: {
    ...NOTHING_YET,
    recording: true,
    stats: { ...NOTHING_YET.stats, distM: 14_530, ele: 187, startTs: 1 },
  },
  live: false,
  unified: false,
  landscape: false,
  vehicle: null,
  guide: null,
  hasRoute: false,
  readsFile: false,
  health: { warnings: [], allWell: 'Запись идёт', gps: 'GPS…', advice: null, watch: null },
  inviting: false,
  onChooseRoute: nothing,
  onShowWarnings: nothing,
  onLock: nothing,
  onCallHelp: nothing,
  onStart: nothing,
  onStop: nothing,
  onTogglePause: nothing,
  onChooseVehicle: nothing,
  onInvite: nothing,
  onExit: nothing,
  onCover: nothing,
};

test('a tile shows what the rider has chosen for it, on the next ride too', async () => {
  const ride = render(<RidePanel {...props} />);
  fireEvent(screen.getByLabelText('Дистанция: 14.5 км'), 'longPress');
  fireEvent.press(screen.getByText('Высота'));
  screen.getByLabelText('Высота: 187 м');
  // Lets the pending write finish before the unmount; without it the second render might not find
  // the choice.
  await act(async () => {}); // stored
  ride.unmount();

  render(<RidePanel {...props} />);
  screen.getByLabelText('Высота: 187 м');
  expect(screen.queryByLabelText('Дистанция: 14.5 км')).toBeNull();
});

// The `%s` takes the name of the ride and the `%j` the changed props, so a failing row shows what
// it was given.
test.each<[string, Partial<RidePanelProps>, boolean]>([
  ['a personal ride', {}, true],
  ['a ride with friends', { context: { ...PERSONAL, eventId: 'e1', eventType: 'FRIENDLY' } }, true],
  ['a race', { context: { ...PERSONAL, eventId: 'e1', eventType: 'RACE' } }, false],
  ["an organiser's route", { kind: 'route' }, false],
])('on %s friends can be invited: %j', (_ride, changes, invites) => {
  render(<RidePanel {...props} {...changes} />);
  // `queryByText` gives null instead of throwing, which lets one line check both the rows with the
  // button and those without.
  expect(screen.queryByText('Позвать друзей') !== null).toBe(invites);
});

test('turning the phone and back leaves the compact card where it was', () => {
  const { rerender } = render(<RidePanel {...props} unified landscape />);
  fireEvent.press(screen.getByLabelText('Свернуть колонку, показать карту на всю ширину'));
  screen.getAllByLabelText('Развернуть панель записи');
  // Upright the full panel is expected, as putting the column aside in landscape must not touch
  // the upright form.
  rerender(<RidePanel {...props} unified />);
  screen.getByText('Финиш · удерживайте');
  rerender(<RidePanel {...props} unified landscape />);
  screen.getAllByLabelText('Развернуть панель записи');
});

test('a recording that ends with the screen is not said to go on in the background', () => {
  const { rerender } = render(<RidePanel {...props} />);
  screen.getByText('Свернуть — запись продолжится в фоновом режиме');
  rerender(<RidePanel {...props} reading={{ ...props.reading, foregroundOnly: true }} />);
  // A string matches the whole text by default, so the longer wording above would not pass here.
  screen.getByText('Свернуть');
});

test('a screen reader does not go on and on about the way that is left', () => {
  const guide: GuideLine = { phase: 'on', text: 'Осталось 6.0 км · ~20:07', hint: null, away: null, pct: 33 };
  render(<RidePanel {...props} guide={guide} />);
  // Proves first that the guide is on the screen; otherwise the empty list below would say
  // nothing.
  screen.getByText(guide.text);
  expect(screen.UNSAFE_queryAllByProps({ 'aria-live': 'polite' })).toEqual([]);
});

test('a pause is taken back by the same button', () => {
  const onTogglePause = jest.fn();
  // Starts with another callback on purpose: the press must reach the one given by the later
  // render.
  const { rerender } = render(<RidePanel {...props} onTogglePause={nothing} />);
  rerender(
    <RidePanel
      {...props}
      phase="PAUSED"
      reading={{ ...props.reading, paused: true }}
      onTogglePause={onTogglePause}
    />,
  );
  fireEvent.press(screen.getByLabelText('Продолжить запись'));
  expect(onTogglePause).toHaveBeenCalledTimes(1);
});
