/*
 * Tests the form's parts through the folder's index: the editor of extra services with the main
 * button, the error state, the jump to a section, chips, and the map and file rows. Components are
 * drawn and then found by their accessibility labels, so changing such a label breaks the lookups
 * here; hooks run alone through `renderHook`. The extras mostly sit in a small owner with state,
 * because an edit has to come back to the editor through `items`.
 */
import { act, fireEvent, render, renderHook, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { type ScrollView } from 'react-native';

import { overlay } from '@/platform/screen/overlay';
import { setSheetListener } from '@/ui/sheets/requests';

import {
  Chips,
  Cta,
  ExtrasEditor,
  type ExtraService,
  FileRow,
  MapRow,
  useFormErrors,
  useLeaveForm,
  useSections,
} from '.';

/**
 * One extra has a price and the other has none, so a price typed in a test cannot be mistaken for
 * one that was there before.
 */
const BIKE = { id: 'bike', label: 'Аренда мотоцикла', price: '42000' };
const GEAR = { id: 'gear', label: 'Экипировка', price: '' };
/**
 * The label of a price field contains the name of its service, so this finds a row only while it
 * still has that name.
 */
const priceOf = ({ label }: ExtraService) => screen.getByLabelText(`Цена услуги ${label}`);

describe('what is still being typed', () => {
  const onSave = jest.fn();

  // Holds the items as a real form would. With `full`, the button is disabled as soon as the
  // second item has a price.
  function Tour({ full = false }) {
    const [items, setItems] = useState<ExtraService[]>([BIKE, GEAR]);
    return (
      <>
        <ExtrasEditor items={items} onChange={setItems} />
        <Cta label="Сохранить" onPress={() => onSave(items)} disabled={full && items[1]?.price !== ''} />
      </>
    );
  }
  // The mock is shared by the whole group; without this, calls from one test would count in the
  // next.
  beforeEach(() => onSave.mockClear());
  // The async `act` also waits for effects and microtasks that follow the press, so the
  // expectations see the settled state.
  const save = () => act(async () => void fireEvent.press(screen.getByLabelText('Сохранить')));

  test('is saved by a press on the main button, though no field has lost its focus', async () => {
    render(<Tour />);
    fireEvent.changeText(screen.getAllByLabelText('Название услуги')[0]!, 'Мотоцикл 300 см³');
    fireEvent.changeText(priceOf(GEAR), '6 000 ₽');
    // The input and the button beside it share this label; the input comes first.
    fireEvent.changeText(screen.getAllByLabelText('Добавить услугу')[0]!, 'Фотограф');
    await save();
    // Comparing the whole list of calls also fixes their number: one save, with one argument.
    expect(onSave.mock.calls).toEqual([
      [
        [
          { ...BIKE, label: 'Мотоцикл 300 см³' },
          { ...GEAR, price: '6000' },
          { id: expect.stringMatching(/^custom_/), label: 'Фотограф', price: '' },
        ],
      ],
    ]);
    expect(priceOf(GEAR).props.value).toBe('6000');

    // What stood in the new line has a price of its own by now, and the line is free for the next one.
    fireEvent.changeText(screen.getByLabelText('Цена услуги Фотограф'), '900');
    fireEvent.changeText(screen.getAllByLabelText('Добавить услугу')[0]!, 'Баня');
    await save();
    // `slice(2)` skips the two extras from the start and leaves the added ones.
    expect(onSave.mock.lastCall[0].slice(2)).toMatchObject([
      { label: 'Фотограф', price: '900' },
      { label: 'Баня', price: '' },
    ]);
  });

  test('is not lost when another row goes before the form is drawn again', async () => {
    render(<Tour />);
    // One `act` around all three events holds back the drawing until the end, so the removal is
    // handled by a row that was drawn before the price arrived. The result must still contain both
    // changes.
    act(() => {
      fireEvent.changeText(priceOf(GEAR), '6000');
      fireEvent(priceOf(GEAR), 'blur');
      fireEvent.press(screen.getByLabelText('Убрать услугу Аренда мотоцикла'));
    });
    await save();
    expect(onSave).toHaveBeenCalledWith([{ ...GEAR, price: '6000' }]);
  });

  test('makes the back button ask before the form is left', async () => {
    const leave = jest.fn();
    const asked = jest.fn();
    function Prices() {
      const [items, setItems] = useState<ExtraService[]>([GEAR]);
      // Compared by identity: any new object in first place counts as a change, even one with
      // equal fields.
      useLeaveForm(items[0] !== GEAR, leave);
      return <ExtrasEditor items={items} onChange={setItems} />;
    }
    // The spy lets the real function run and records the handler passed to it, which is called by
    // hand below in place of the phone's back button.
    const onBackButton = jest.spyOn(overlay, 'onBackButton');
    const stop = setSheetListener(({ title }) => asked(title));
    render(<Prices />);
    fireEvent.changeText(priceOf(GEAR), '6000');
    await act(async () => onBackButton.mock.lastCall?.[0]());
    stop();
    // The question is open but unanswered, so `leave` has not run.
    expect([asked.mock.calls, leave.mock.calls]).toEqual([[['Выйти без сохранения?']], []]);
  });

  test('can take the button away: then nothing is saved', async () => {
    render(<Tour full />);
    fireEvent.changeText(priceOf(GEAR), '6000');
    await save();
    expect(onSave).not.toHaveBeenCalled();
  });
});

test('a new extra needs a name, and gets it without the spaces around', () => {
  const onChange = jest.fn();
  render(<ExtrasEditor items={[BIKE]} onChange={onChange} />);
  const [input, button] = screen.getAllByLabelText('Добавить услугу');
  fireEvent.changeText(input!, '   ');
  fireEvent.press(button!);
  expect(onChange).not.toHaveBeenCalled();
  fireEvent.changeText(input!, ' Фотограф ');
  // The button was tried above with blanks; the keyboard's submit key has to add the extra as
  // well.
  fireEvent(input!, 'submitEditing');
  expect(onChange).toHaveBeenCalledWith([
    BIKE,
    { id: expect.stringMatching(/^custom_\d+$/), label: 'Фотограф', price: '' },
  ]);
  expect(input!.props.value).toBe('');
});

test('both messages of one check stand, and clearing a field without one changes nothing', () => {
  const { result } = renderHook(useFormErrors);
  // Taken once and used after later renders too, which works because the hook creates these
  // functions a single time.
  const { fail, clear } = result.current;
  // Both calls fall into one batch. The second message does not wipe out the first, since each
  // update starts from the newest state.
  act(() => {
    expect(fail('title', 'Назовите тур')).toBe(false);
    fail('date', 'Укажите дату');
  });
  expect(result.current.errors).toEqual({ title: 'Назовите тур', date: 'Укажите дату' });
  act(() => clear('title'));
  expect(result.current.errors.title).toBeUndefined();
  const before = result.current.errors;
  act(() => clear('title'));
  act(() => clear('city'));
  // `toBe` asks for the same object: clearing a key that is already cleared, or one that never had
  // a message, returns the old state.
  expect(result.current.errors).toBe(before);
});

test('a form goes to a section that has been laid out, never above its top', () => {
  const { result } = renderHook(useSections);
  const scrollTo = jest.fn();
  // No scroll view is drawn here, so the ref gets an object with the one method the test needs.
  result.current.scrollRef.current = { scrollTo } as unknown as ScrollView;
  const laidOut = (key: string, y: number) =>
    result.current.onLayoutFor(key)({ nativeEvent: { layout: { x: 0, y, width: 1, height: 1 } } } as never);
  laidOut('main', 0);
  laidOut('price', 300);
  laidOut('price', 420);
  for (const key of ['price', 'main', 'docs']) result.current.goTo(key);
  // The later layout of `price` counts: 420 becomes 414, six above the section. `main` at 0 stays
  // at 0 instead of -6, and `docs`, which was never laid out, causes no scroll.
  expect(scrollTo.mock.calls.map(([{ y }]) => y)).toEqual([414, 0]);
});

test('one chip is always chosen, of several each can be taken back', () => {
  const onChange = jest.fn();
  const items = ['hobby', 'sport', 'pro'].map((key) => ({ key, label: key }));
  const tap = (key: string) => fireEvent.press(screen.getByLabelText(key));
  const { rerender } = render(<Chips items={items} value="sport" onChange={onChange} />);
  tap('sport');
  // `value` stays the same between the next two taps, so the second starts from `sport` and `pro`
  // again, without `hobby`.
  rerender(<Chips multi items={items} value={['sport', 'pro']} onChange={onChange} />);
  tap('hobby');
  tap('sport');
  // A text has `includes` too, and this one contains `pro`. Treated as a list it would show that
  // chip as chosen; the expected `['pro']` shows that the chip was off and nothing was kept from
  // the text.
  rerender(<Chips multi items={items} value={'prologue' as never} onChange={onChange} />);
  tap('pro');
  expect(onChange.mock.calls).toEqual([
    ['sport', 'sport'],
    [['sport', 'pro', 'hobby'], 'hobby'],
    [['pro'], 'sport'],
    [['pro'], 'pro'],
  ]);
});

test('a point without a name shows where it lies', () => {
  render(<MapRow location={{ lat: 56.85, lng: 60.6122 }} onPress={() => {}} />);
  expect(screen.getByText('Точка выбрана')).toBeTruthy();
  // Coordinates are padded to five decimals: 56.85 becomes 56.85000.
  expect(screen.getByText('56.85000, 60.61220 · изменить')).toBeTruthy();
});

test.each([
  ['that is idle answers', {}, true],
  ['that is busy ignores', { busy: true }, false],
  ['without an action ignores', { onPress: undefined }, false],
])('a file row %s a press', (_, props, answers) => {
  const onPress = jest.fn();
  // The case's props are spread last, so `onPress: undefined` really takes the handler away.
  render(<FileRow title="Маршрут.gpx" onPress={onPress} {...props} />);
  fireEvent.press(screen.getByLabelText('Маршрут.gpx'));
  expect(onPress).toHaveBeenCalledTimes(answers ? 1 : 0);
});
