import type * as Token from '@/core/api/token';
import { type FileOperation, memoryFiles } from '@/platform/storage/files.memory';
import { type TimingMode } from '@/race/results/records';
import { type ConfirmOptions } from '@/ui/sheets';
import { type LocalServer } from '@server/index';
import { signIn } from '@server/world';
import { EVENT } from '@server/world/events';

import type * as Prepare from '../prepareScanners';
import type * as Clock from '../queue/clock';
import type * as LeftMarks from '../queue/leftMarks';
import type * as Queue from '../queue/queue';
import type * as QueueFile from '../queue/queueFile';
import type * as KeepUp from '../scanner/keepUp';
import type * as Loads from '../scanner/loads';
import type * as MassStart from '../scanner/massStart';
import type * as Passes from '../scanner/passes';
import type * as Starts from '../scanner/starts';
import type * as State from '../scanner/state';
import type * as Texts from '../scanner/texts';

export const RACE = EVENT.race.today;

/** A marshal's phone for tests: its disk, and what it has asked, told and buzzed. */
export const newPhone = () => ({
  disk: new Map<string, string>(),
  /** Throw to let a file operation fail, never resolve to kill the app in it. */
  onFile: (_: FileOperation): Promise<void> | void => {},
  /** The marshal's answer to every question. */
  agrees: (): boolean => true,
  /** It knows of a network; what that is worth, the server's trouble decides. */
  hasNetwork: true,
  questions: [] as string[],
  errors: [] as string[],
  told: [] as string[],
  buzzes: [] as unknown[],
  replacedBy: null as string | null,
  /** The app goes to the front, or away from it. */
  turn: (_state: 'active' | 'background'): void => {},
});
export type Phone = ReturnType<typeof newPhone>;

const realTimeout = setTimeout;
/** The client's pauses between two attempts take no time. Its deadlines stay. */
export const hastyTimeout = ((work: () => void, ms = 0, ...given: []) =>
  realTimeout(work, ms < 5000 ? 0 : ms, ...given)) as typeof setTimeout;

/** The app starts, signed in as the race's marshal: its memory is empty, the disk is as it was. */
export async function startApp(phone: Phone, { world }: Pick<LocalServer, 'world'>, userId = 3) {
  jest.resetModules();
  phone.disk = new Map(phone.disk); // what the killed app still writes is written nowhere
  const documents = memoryFiles({ disk: phone.disk, before: (operation) => phone.onFile(operation) });
  jest.doMock('@/platform/storage/files', () => ({ documents }));
  const listeners = new Set<(state: string) => void>();
  const AppState = {
    currentState: 'active',
    addEventListener: (_: string, listener: (state: string) => void) => ({
      remove: () => listeners.delete(listener),
      _: listeners.add(listener),
    }),
  };
  phone.turn = (state) => {
    AppState.currentState = state;
    listeners.forEach((listener) => listener(state));
  };
  jest.doMock('react-native', () => ({ AppState }));
  jest.doMock('expo-router', () => ({ router: { replace: (path: string) => (phone.replacedBy = path) } }));
  jest.doMock('@/core/api/mediaHosts', () => ({ rewriteMedia: (text: string) => text, onCdnOff() {} }));
  jest.doMock('@/core/api/versionHeader', () => ({}));
  jest.doMock('@/platform/device/crashReports', () => ({ crashReports: null }));
  jest.doMock('@/platform/device/vibrate', () => ({
    vibrate: (pattern: unknown) => phone.buzzes.push(pattern),
  }));
  jest.doMock('@/platform/network/network', () => ({
    isOnline: async () => phone.hasNetwork,
    onNetworkChange() {},
  }));
  jest.doMock('@/ui/theme', () => ({ C: {} }));
  jest.doMock('@/ui/sheets', () => ({
    showToast() {},
    showError: ({ message }: Error) => phone.errors.push(message),
    openInfo: ({ title }: { title: string }) => phone.told.push(title),
    async openConfirm({ title, onConfirm, onGone }: ConfirmOptions) {
      phone.questions.push(title);
      const agrees = phone.agrees();
      if (agrees) onConfirm?.();
      onGone?.();
      return agrees;
    },
  }));
  const { file } = jest.requireActual<typeof QueueFile>('../queue/queueFile');
  const app = {
    ...jest.requireActual<typeof Prepare>('../prepareScanners'),
    ...jest.requireActual<typeof Clock>('../queue/clock'),
    ...jest.requireActual<typeof LeftMarks>('../queue/leftMarks'),
    ...jest.requireActual<typeof KeepUp>('../scanner/keepUp'),
    ...jest.requireActual<typeof Queue>('../queue/queue'),
    ...jest.requireActual<typeof Loads>('../scanner/loads'),
    ...jest.requireActual<typeof MassStart>('../scanner/massStart'),
    ...jest.requireActual<typeof Passes>('../scanner/passes'),
    ...jest.requireActual<typeof Starts>('../scanner/starts'),
    ...jest.requireActual<typeof State>('../scanner/state'),
    ...jest.requireActual<typeof Texts>('../scanner/texts'),
  };
  await jest.requireActual<typeof Token>('@/core/api/token').persistToken(
    signIn(
      world,
      world.accounts.find(({ id }) => id === userId)!,
    ),
  );
  return {
    ...app,
    /** A mark whose press is over. */
    async enqueue(mark: QueueFile.Mark) {
      const item = { ...mark, id: String(Math.random()), queuedAt: new Date().toISOString() };
      await file.change(({ items }) => ({ items: [...items, item] }));
    },
    /** Measures the clock. Gives the offset that is then in force. */
    async syncClock() {
      await app.checkClock();
      return app.nowMs() - Date.now();
    },
    /** As the screen opens it. */
    async openScanner(checkpointId: number, mode: TimingMode = 'race') {
      const scanner = app.createScanner({ eventId: RACE, checkpointId: String(checkpointId), mode });
      await app.checkClock();
      await Promise.all([
        scanner.riders.reload().catch(() => {}),
        app.pending(RACE),
        app.loadCheckpoint(scanner),
      ]);
      return scanner;
    },
    /** Types a number and presses the large button. Gives the title of the banner that answers. */
    async fix(scanner: State.Scanner, number: number | string) {
      scanner.change({ typed: String(number), takenBy: null, banner: null });
      await (app.kindOf(scanner.state.get().checkpoint) === 'start' ? app.fixStart : app.fixCp)(scanner);
      return scanner.state.get().banner?.title;
    },
  };
}
export type App = Awaited<ReturnType<typeof startApp>>;
