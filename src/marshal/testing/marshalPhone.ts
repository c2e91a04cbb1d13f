import type * as Token from '@/core/api/token';
import { type FileOperation, memoryFiles } from '@/platform/storage/files.memory';
import { type TimingMode } from '@/race/results/records';
import { type LocalServer } from '@server/index';
import { signIn } from '@server/world';
import { EVENT } from '@server/world/events';

import type * as Prepare from '../prepareScanners';
import type * as Queue from '../queue/queue';
import type * as Loads from '../scanner/loads';
import type * as MassStart from '../scanner/massStart';
import type * as Passes from '../scanner/passes';
import type * as Starts from '../scanner/starts';
import type * as State from '../scanner/state';

export const RACE = EVENT.race.today;

/** A marshal's phone for tests: its disk, and what it has asked, told and buzzed. */
export const newPhone = () => ({
  disk: new Map<string, string>(),
  /** Throw to let a file operation fail, never resolve to kill the app in it. */
  onFile: (_: FileOperation): Promise<void> | void => {},
  /** The marshal's answer to every question. */
  agrees: (): boolean => true,
  questions: [] as string[],
  errors: [] as string[],
  buzzes: [] as unknown[],
  replacedBy: null as string | null,
});
export type Phone = ReturnType<typeof newPhone>;

const realTimeout = setTimeout;
/** The client's pauses between two attempts take no time. Its deadlines stay. */
export const hastyTimeout = ((work: () => void, ms = 0, ...given: []) =>
  realTimeout(work, ms < 5000 ? 0 : ms, ...given)) as typeof setTimeout;

/** The app starts, signed in as the race's marshal: its memory is empty, the disk is as it was. */
export async function startApp(phone: Phone, { world }: LocalServer) {
  jest.resetModules();
  phone.disk = new Map(phone.disk); // what the killed app still writes is written nowhere
  const documents = memoryFiles({ disk: phone.disk, before: (operation) => phone.onFile(operation) });
  jest.doMock('@/platform/storage/files', () => ({ documents }));
  jest.doMock('react-native', () => ({}));
  jest.doMock('expo-router', () => ({ router: { replace: (path: string) => (phone.replacedBy = path) } }));
  jest.doMock('@/core/api/mediaHosts', () => ({ rewriteMedia: (text: string) => text, onCdnOff() {} }));
  jest.doMock('@/core/api/versionHeader', () => ({}));
  jest.doMock('@/platform/device/crashReports', () => ({ crashReports: null }));
  jest.doMock('@/platform/device/vibrate', () => ({
    vibrate: (pattern: unknown) => phone.buzzes.push(pattern),
  }));
  jest.doMock('@/ui/theme', () => ({ C: {} }));
  jest.doMock('@/ui/sheets', () => ({
    showToast() {},
    showError: ({ message }: Error) => phone.errors.push(message),
    openConfirm: async ({ title }: { title: string }) => phone.questions.push(title) && phone.agrees(),
  }));
  const app = {
    ...jest.requireActual<typeof Prepare>('../prepareScanners'),
    ...jest.requireActual<typeof Queue>('../queue/queue'),
    ...jest.requireActual<typeof Loads>('../scanner/loads'),
    ...jest.requireActual<typeof MassStart>('../scanner/massStart'),
    ...jest.requireActual<typeof Passes>('../scanner/passes'),
    ...jest.requireActual<typeof Starts>('../scanner/starts'),
    ...jest.requireActual<typeof State>('../scanner/state'),
  };
  await jest.requireActual<typeof Token>('@/core/api/token').persistToken(signIn(world, world.accounts[2]!));
  return {
    ...app,
    /** As the screen opens it. */
    async openScanner(checkpointId: number, mode: TimingMode = 'race') {
      const scanner = app.createScanner({ eventId: RACE, checkpointId: String(checkpointId), mode });
      await Promise.all([
        scanner.riders.reload().catch(() => {}),
        app.pending(RACE),
        app.loadCheckpoint(scanner),
      ]);
      return scanner;
    },
    /** Types a number and presses the large button. Gives the title of the banner that answers. */
    async fix(scanner: State.Scanner, number: number | string) {
      scanner.change({ typed: String(number), banner: null });
      await (app.kindOf(scanner.state.get().checkpoint) === 'start' ? app.fixStart : app.fixCp)(scanner);
      return scanner.state.get().banner?.title;
    },
  };
}
export type App = Awaited<ReturnType<typeof startApp>>;
