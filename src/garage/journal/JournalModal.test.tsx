import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { type EntryPayload } from './entryForm';
import { JournalModal } from './JournalModal';

const mockSent: EntryPayload[] = [];
let mockOffline = false;
jest.mock('@/core/api/write', () => ({
  write: {
    async post(_: string, body: EntryPayload) {
      mockSent.push(body);
      mockOffline = true;
      throw new Error('Нет соединения с сервером');
    },
  },
}));
jest.mock('@/core/api/readFresh', () => ({
  async readFresh() {
    if (mockOffline) throw new Error('Нет соединения с сервером');
    return { service: { records: mockSent.map((body, id) => ({ id, ...body })) } };
  },
}));
jest.mock('@/core/api/token', () => ({
  ...jest.requireActual('@/core/api/token'),
  getOwnerId: async () => '1',
}));
jest.mock('@/platform/storage/files', () => ({
  documents: jest.requireActual('@/platform/storage/files.memory').memoryFiles(),
}));

const mockAsked = jest.fn(async () => false);
jest.mock('@/ui/sheets/another', () => ({ another: () => mockAsked }));

const WORKS = [
  { id: 1, title: 'Масло' },
  { id: 2, title: 'Цепь' },
];
const settled = () => act(() => new Promise((resolve) => setTimeout(resolve, 50)));

/** As the vehicle's screen does: each opening mounts the sheet anew. */
async function open(currentHours: number, work?: number) {
  mockOffline = false;
  const sheet = (visible: boolean) => (
    <JournalModal
      visible={visible}
      motorcycleId={101}
      currentHours={currentHours}
      reminders={WORKS}
      prefill={work ? { works: [work] } : undefined}
      onSave={() => {}}
      onClose={() => screen.rerender(sheet(false))}
    />
  );
  render(sheet(true));
  await settled();
  const ticked = WORKS.filter(({ title }) => screen.queryByRole('checkbox', { name: title, checked: true }));
  return [screen.getByLabelText('Моточасы при выполнении').props.value, ...ticked.map(({ title }) => title)];
}

async function save() {
  fireEvent.press(screen.getByRole('button', { name: 'Сохранить' }));
  await settled();
}

test('an entry that was not saved comes back whole, and leaves another work’s entry alone', async () => {
  expect(await open(20, 1)).toEqual(['20', 'Масло']);
  await save();
  screen.unmount();

  expect(await open(25, 2)).toEqual(['25', 'Цепь']);
  await save();
  screen.unmount();

  expect(await open(30)).toEqual(['20', 'Масло']);
  await save();
  expect(mockAsked).toHaveBeenCalledTimes(1); // the first try may have arrived
  expect(mockSent.map(({ reminderIds }) => reminderIds)).toEqual([[1], [2]]);
  screen.unmount();

  expect(await open(30)).toEqual(['30']);
  screen.unmount();
  expect(await open(30, 2)).toEqual(['25', 'Цепь']);
});
