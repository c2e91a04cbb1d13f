/*
 * Tests the life of a dialog request from opening to answer, with a real slot joined to the
 * request functions in place of a drawn host. Helpers press buttons by calling `slot.run` the way
 * a sheet would. The cases check that each way out settles the question once, that a running
 * action locks its own sheet but not a dialog it has opened, and that `runAction` reports the true
 * outcome.
 */
import { runAction } from './action';
import { dialogSlot } from './dialog';
import {
  type ActionsRequest,
  openActions,
  openConfirm,
  openInfo,
  openPrompt,
  setSheetListener,
  type SheetRequest,
} from './requests';

let slot: ReturnType<typeof dialogSlot>;
let unmount = () => {};
beforeEach(() => {
  slot = dialogSlot();
  const stop = setSheetListener(slot.show);
  // Stands for the host leaving the screen: new requests find no listener, and the one still shown
  // is ended.
  unmount = () => {
    stop();
    slot.show(null);
  };
});
// Some tests have unmounted already. Emptying an empty slot calls no `onGone`, so a second time
// does no harm.
afterEach(() => unmount());

const now = () => slot.shown.get() as SheetRequest;
const confirm = () => {
  const request = now();
  if (request.kind === 'confirm') void slot.run(request, request.onConfirm);
};
/**
 * `place` counts in the items as the slot holds them, after empty rows were dropped.
 */
const press = (place: number) => {
  const request = now() as ActionsRequest;
  return slot.run(request, request.items[place]!.onPress);
};

test.each([
  ['the main button', confirm, true],
  ['the way out', () => slot.dismiss(now()), false],
  ['another request in its place', () => openInfo({ title: 'Новая версия' }), false],
  ['the end of its window', () => unmount(), false],
])('a question ended by %s answers %p', async (_way, end, answer) => {
  const onGone = jest.fn();
  const asked = openConfirm({ title: 'Начать запись?', onGone });
  end();
  expect(await asked).toBe(answer);
  // Another unmount after the end must not call `onGone` again.
  unmount();
  expect(onGone).toHaveBeenCalledTimes(1);
});

test('without a host a question answers "no" and a menu counts as cancelled', async () => {
  unmount();
  const onCancel = jest.fn();
  const onGone = jest.fn();
  expect(await openConfirm({ title: 'Начать?', onConfirm() {}, onGone })).toBe(false);
  openActions({ items: [], onCancel, onGone });
  expect(onCancel).toHaveBeenCalledTimes(1);
  // Both requests share this mock: one call from the question, one from the menu.
  expect(onGone).toHaveBeenCalledTimes(2);
});

test('a row that opens the next dialog leaves it open, and does not cancel the menu', async () => {
  const onCancel = jest.fn();
  const note = { label: 'Подробнее', onPress: () => openInfo({ title: 'Взнос' }) };
  openActions({ items: [null, note, false], onCancel });
  // `null` and `false` rows, as left by conditions in a menu, are gone, so the note is at place 0.
  expect(now()).toMatchObject({ items: [note] });
  await press(0);
  expect(now().title).toBe('Взнос');
  expect(onCancel).not.toHaveBeenCalled();
});

test('while an action runs nothing else can be pressed; afterwards the sheet closes, also when it failed', async () => {
  let fail = (_: Error) => {};
  const onPress = jest.fn(() => new Promise((_, reject) => (fail = reject)));
  openActions({ items: [{ label: 'Отправить', onPress }] });
  const running = press(0);
  // The first press has marked the menu as busy before it returned, so this press and the
  // dismissal are both ignored.
  void press(0);
  slot.dismiss(now());
  expect(onPress).toHaveBeenCalledTimes(1);
  expect(now()).not.toBeNull();
  fail(new Error('no network'));
  await running;
  expect(now()).toBeNull();
});

test('a question that a running action asks can be answered', async () => {
  const answers: boolean[] = [];
  const onPress = async () => void answers.push(await openConfirm({ title: 'Удалить?' }));
  openActions({ items: [{ label: 'Удалить', onPress }] });
  const running = press(0);
  // The menu's id is the busy one; the question has another id, so its button works. Closing it
  // empties the slot, and the menu's own close then finds nothing of its own to remove.
  confirm();
  await running;
  expect(answers).toEqual([true]);
  expect(now()).toBeNull();
});

// In the last case `openInfo` replaces the question while the work is still inside its first call,
// before `runAction` has stored the outcome. It expects true because the result is read a
// microtask later.
test.each<[string, () => unknown, () => void, boolean]>([
  ['is done', () => {}, confirm, true],
  ['fails', () => Promise.reject(new Error('no network')), confirm, false],
  ['is called off', () => {}, () => slot.dismiss(now()), false],
  ['opens the next dialog at once', () => openInfo({ title: 'Готово' }), confirm, true],
])('an action that asks first and %s tells whether it was done', async (_how, work, answer, isDone) => {
  const running = runAction(work, { confirm: { title: 'Удалить?' } });
  answer();
  expect(await running).toBe(isDone);
});

test('a prompt is dismissed without an answer', () => {
  const onConfirm = jest.fn();
  openPrompt({ title: 'Причина', onConfirm });
  slot.dismiss(now());
  expect(now()).toBeNull();
  expect(onConfirm).not.toHaveBeenCalled();
});
