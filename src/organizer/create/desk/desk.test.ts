import { renderHook } from '@testing-library/react-native';

import { useDraft } from '@/ui/form/drafts';
import { showError } from '@/ui/sheets';

import { createDesk } from './desk';

jest.mock('@/ui/sheets', () => ({ showError: jest.fn() }));

type Tour = { title: string; file?: string };

/** A desk that shows "Старый", and whose further loads are answered by hand. */
async function openDesk() {
  const asked: { answer: (tour: Tour) => void; fail: (error: Error) => void }[] = [];
  const desk = createDesk<Tour, Tour>({
    load: () => new Promise((answer, fail) => asked.push({ answer, fail })),
    formOf: (tour) => ({ ...tour }),
  });
  const begin = <Reply = void>(load: () => Promise<Reply> = desk.load as () => Promise<Reply>) => {
    const done = load();
    const { answer, fail } = asked.at(-1)!;
    return {
      answer: (title: string) => (answer({ title }), done),
      fail: () => (fail(new Error('Нет связи')), done),
    };
  };
  await begin().answer('Старый');
  /** It reads the record first, which says what it said at the opening. */
  const save = (send: () => Promise<void>) => begin(() => desk.save(send)).answer('Старый');
  return { desk, begin, save, shown: desk.state.get };
}

test('an untouched form follows the server; what is typed while a load runs stays', async () => {
  const { desk, begin, shown } = await openDesk();
  await begin().answer('С другого телефона');
  expect(shown()).toMatchObject({ form: { title: 'С другого телефона' }, dirty: false });

  const load = begin();
  desk.edit({ title: 'Набранный' });
  await load.answer('Ещё раз');
  expect(shown()).toMatchObject({ data: { title: 'Ещё раз' }, form: { title: 'Набранный' }, dirty: true });

  const discarding = begin(desk.discard);
  expect(shown()).toMatchObject({ form: { title: 'Ещё раз' }, dirty: false });
  await discarding.answer('Отменённый');
  expect(shown()).toMatchObject({ form: { title: 'Отменённый' }, dirty: false });
});

test('a form that is filled anew leaves a line standing that is still being typed beside it', async () => {
  const { begin, shown } = await openDesk();
  const { generation } = shown();
  const { unmount } = renderHook(() => useDraft(true));
  await begin().answer('С другого телефона');
  expect(shown()).toMatchObject({ form: { title: 'С другого телефона' }, generation });
  unmount();
  await begin().answer('И ещё раз');
  expect(shown().generation).toBe(generation + 1);
});

test('what is typed during a save, or during the load after it, is still to be saved', async () => {
  const { desk, begin, save, shown } = await openDesk();
  desk.edit({ title: 'Раз' });
  await save(async () => desk.edit({ title: 'Раз два' }));
  await begin().answer('Раз');
  expect(shown()).toMatchObject({ form: { title: 'Раз два' }, dirty: true });

  await save(async () => {});
  expect(shown().dirty).toBe(false);
  const load = begin();
  desk.edit({ title: 'Раз два три' });
  await load.answer('Раз два');
  expect(shown()).toMatchObject({ form: { title: 'Раз два три' }, dirty: true });
});

test('a load from before a save or an upload does not bring the old values back', async () => {
  const { desk, begin, save, shown } = await openDesk();
  desk.edit({ title: 'Новый' });
  const beforeSave = begin();
  await save(async () => {});
  await beforeSave.answer('Старый');
  const beforeUpload = begin();
  desk.amend({ file: 'Регламент.pdf' });
  await beforeUpload.answer('Новый');
  expect(shown()).toMatchObject({ form: { title: 'Новый', file: 'Регламент.pdf' }, dirty: false });
});

test('a failed load takes the screen only while nothing would be lost; a failed save loses nothing', async () => {
  const { desk, begin, save, shown } = await openDesk();
  await begin(desk.loadQuietly).fail();
  expect(shown().error).toBeNull();
  await begin().fail();
  expect(shown().error?.message).toBe('Нет связи');
  await begin(desk.retry).answer('Старый');

  desk.edit({ title: 'Набранный' });
  await begin().fail();
  await expect(save(() => Promise.reject(new Error('Отказ')))).rejects.toThrow('Отказ');
  expect(shown()).toMatchObject({ error: null, form: { title: 'Набранный' }, dirty: true });
  expect(showError).toHaveBeenCalledTimes(1);
});
