import { outdateCache } from '@/core/api/client';
import { newReading } from '@/core/load/again';
import { newestWins } from '@/core/load/newestWins';
import { rebased } from '@/core/state/rebased';
import { createStore } from '@/core/state/store';
import { hasDrafts } from '@/ui/form/drafts';
import { showError } from '@/ui/sheets';

// An organiser types while the screen loads and saves, and a co-organiser on another phone. Whether a reply may touch the
// form is decided when it arrives.

export type DeskSource<Data, Form> = {
  /** `before` is what the screen shows: a part that fails to load can keep its earlier value. */
  load(before: Data | undefined): Promise<Data>;
  /** `before` is the form that it replaces, for what the server does not store, and `tried` one that may have arrived since. */
  formOf(data: Data, before: Form | undefined, tried?: Form): Form;
};

export type DeskState<Data, Form> = {
  /** Both are there from the first good load on. */
  data?: Data;
  form?: Form;
  dirty: boolean;
  /** Grows when the form is filled anew, unless a draft stands beside it: the key of cards that have a state of their own. */
  generation: number;
  /** Takes the whole screen. A load that fails under unsaved edits or a draft is only a toast. */
  error: Error | null;
};

export type FormChange<Form> = Partial<Form> | ((now: Form) => Partial<Form>);

type Loading = {
  /** The form follows the server, unless it has been changed. */
  refills?: boolean;
  /** Nobody has asked for it: its failure leaves everything as it is. */
  isQuiet?: boolean;
};

export function createDesk<Data, Form extends object>(source: DeskSource<Data, Form>) {
  const state = createStore<DeskState<Data, Form>>({ dirty: false, generation: 0, error: null });
  const put = (part: Partial<DeskState<Data, Form>>) => state.set((now) => ({ ...now, ...part }));
  const answers = newestWins();
  const reading = newReading();
  /** The form as it was last filled: what differs from it, this organiser has changed. */
  let filled: Form | undefined;
  /** Sent, and nobody knows whether it has arrived. */
  let tried: Form | undefined;
  let edits = 0;
  let amendments = 0;
  let running = 0;

  /** What the screen shows with this form. The same one again would only fold its cards and take the keyboard away. */
  function showing(form: Form) {
    const { form: before, generation } = state.get();
    if (JSON.stringify(form) === JSON.stringify(before)) return null;
    return { form, generation: hasDrafts() ? generation : generation + 1 };
  }

  function refilled(data: Data) {
    filled = source.formOf(data, state.get().form);
    tried = undefined;
    return showing(filled);
  }

  async function load({ refills: mayRefill = true, isQuiet = false }: Loading = {}): Promise<void> {
    const counts = answers.ticket();
    const amendedBefore = amendments;
    running++;
    try {
      await reading.follow(async () => {
        const data = await source.load(state.get().data);
        if (!counts()) return false;
        const refills =
          !state.get().form || (mayRefill && !state.get().dirty && amendments === amendedBefore);
        put({ data, error: null, ...(refills && refilled(data)) });
        return true;
      });
    } catch (error) {
      if (!counts() || (isQuiet && state.get().form)) return;
      if (state.get().form && (state.get().dirty || hasDrafts())) showError(error, 'обновить');
      else put({ error: error as Error });
    } finally {
      running--;
    }
  }

  /** What others have saved meanwhile comes into the form, but for what this organiser has changed. */
  async function catchUp(): Promise<Data> {
    const data = await source.load(state.get().data);
    const newest = source.formOf(data, filled, tried);
    // The server has all of it: what this organiser has changed, he has changed since then.
    if (tried && JSON.stringify(rebased(filled!, tried, newest)) === JSON.stringify(newest)) filled = tried;
    tried = undefined;
    const form = rebased(filled!, state.get().form!, newest);
    filled = newest;
    put({ data, ...showing(form) });
    return data;
  }

  function amend(change: FormChange<Form>): void {
    amendments++;
    const { form } = state.get();
    if (form) put({ form: { ...form, ...(typeof change === 'function' ? change(form) : change) } });
  }

  return {
    state,
    reading,
    /** At focus and at a pull. Never rejects. */
    load: () => load(),
    /** When nobody has asked, as after hours in a pocket. */
    loadQuietly: () => load({ isQuiet: true }),
    /** After an action beside the form, which stays as it is. */
    reload: () => load({ refills: false }),
    /** From the error view. */
    retry(): Promise<void> {
      put({ data: undefined, form: undefined, dirty: false, error: null });
      return load();
    },
    /** Gives up the unsaved edits for what the server has. */
    discard(): Promise<void> {
      answers.forget();
      const { data } = state.get();
      put({ dirty: false, ...(data && refilled(data)) }); // at once: the load may fail
      return load();
    },
    edit(change: FormChange<Form>): void {
      edits++;
      amend(change);
      put({ dirty: true });
    },
    /** A change that needs no saving, as a file that the server has already. */
    amend,
    /** What a write has answered with. */
    setData(change: (now: Data) => Data): void {
      const { data } = state.get();
      if (data) put({ data: change(data) });
      if (running === 0) return;
      answers.forget(); // a load from before the write would undo it: it begins again
      void load({ refills: false });
    },
    /**
     * Sends the form, with what others have changed meanwhile, and rejects when that fails. What was typed during the
     * save stays unsaved. `load` comes next.
     */
    async save<Reply>(send: (form: Form, data: Data) => Promise<Reply>): Promise<Reply> {
      const data = await catchUp();
      const sent = edits;
      const form = state.get().form!;
      tried = form;
      const reply = await send(form, data);
      filled = form;
      tried = undefined;
      answers.forget(); // what was asked for before the save would bring the old values back
      outdateCache('/events');
      if (edits === sent) put({ dirty: false });
      return reply;
    },
    /** The screen is gone. */
    close: answers.forget,
  };
}

export type Desk<Data, Form extends object> = ReturnType<typeof createDesk<Data, Form>>;
