import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { type Id, sameId } from '@/core/api/record';
import { keptTexts } from '@/core/state/kept';
import { rebased } from '@/core/state/rebased';
import { holdUnsaved } from '@/core/state/unsaved';
import { useLatest } from '@/core/state/useLatest';
import { type EventRecord } from '@/events/records/event';
import { showRestored } from '@/ui/form';

import { newCreation, type Progress, readNow } from './creation';
import { useForm } from './form';
import { useCreation } from './useCreation';

type Kept = { form: object; progress: Progress };
const events = keptTexts<Kept>('events');

const FORMS = ['create-race', 'create-tour', 'create-training', 'create-friendly'];

/** What the form of a friendly ride held when the ride went on in its console. */
const restOf = (eventId: Id) => events(`rest of ${eventId}`);

/** A draft that is saved from its console goes on there: the form in which it was begun must not write over it. */
export async function letGo(eventId: Id): Promise<void> {
  for (const name of FORMS) {
    const file = events(name);
    const kept = await file.read();
    if (!kept || !sameId(kept.progress.state.event?.id, eventId)) continue;
    if (name === 'create-friendly') restOf(eventId).write(kept); // its guests wait until it is published
    file.write(null);
  }
}

/** For an event that is published by now. What its form held is kept until `finish` says that it is over. */
export async function finishRest(eventId: Id, finish: (kept: Kept) => Promise<boolean>): Promise<void> {
  await letGo(eventId);
  const file = restOf(eventId);
  const kept = await file.read();
  if (!kept) return;
  if (await finish(kept)) file.write(null);
}

type Files = { pendingFile?: unknown; outing?: { coverLocal?: unknown } };

/** All but the picked files, which the phone may have cleared away when the form is opened again. */
const textsOf = (form: object): string =>
  JSON.stringify(form, (field, value) => (['pendingFile', 'coverLocal'].includes(field) ? undefined : value));

/**
 * The form of a new event, and its creation. What is typed outlives the screen and the app, and so does an event that is
 * half made: the form by that name opens with both. `afterPublishing` is for one that has been published by then, and
 * says when it is over.
 */
export function useNewEvent<Form extends object & Files>(
  name: string,
  initial: () => Form,
  afterPublishing?: (event: EventRecord, progress: Progress, typed: Form) => Promise<boolean>,
) {
  const [start, setStart] = useState(initial);
  const [v, set, setForm] = useForm(start);
  const [{ file, reading }] = useState(() => {
    const file = events(name);
    return { file, reading: file.read() };
  });
  const [isRead, setRead] = useState(false);
  const [steps, setSteps] = useState(0);
  const [generation, setGeneration] = useState(0);
  const [creation] = useState(() => newCreation(() => setSteps((n) => n + 1)));
  const making = useCreation(creation);
  const isSaved = useRef(false);
  const texts = textsOf(v);
  const isTyped = texts !== textsOf(start);
  const latest = useLatest({ start, texts });

  useEffect(() => (isTyped ? holdUnsaved() : undefined), [isTyped]);
  useEffect(() => {
    if (!isRead || isSaved.current) return;
    file.write(isTyped ? { form: JSON.parse(texts), progress: creation.progress } : null);
  }, [file, isRead, isTyped, texts, creation, steps]);

  function clear(isWanted = (_form: Form) => true) {
    creation.restart();
    setForm((now) => (isWanted(now) ? latest.current.start : now));
    setGeneration((n) => n + 1);
  }

  const restore = useEffectEvent(async (kept: Kept | null, isShown: () => boolean) => {
    setRead(true);
    if (!kept) return;
    const typed = { ...start, ...kept.form };
    setForm((now) => rebased(start, now, typed));
    setGeneration((n) => n + 1);
    creation.resume(kept.progress);
    const { event } = kept.progress.state;
    const stored = event ? await readNow(event).catch(() => undefined) : undefined;
    if (!isShown()) return;
    if (stored === undefined || stored?.status === 'DRAFT')
      return showRestored(() =>
        making.locked(() => {
          clear();
          file.write(null); // the toast may outlast the screen
        }),
      );
    // It was published or deleted elsewhere. What has been typed since the opening is another event.
    const rest = stored?.status === 'PUBLISHED' && afterPublishing ? restOf(stored.id) : null;
    rest?.write(kept); // until it is over, the console asks about it, too
    await making.locked(() => clear((now) => textsOf(now) === textsOf(typed)));
    if (rest && (await afterPublishing!(stored!, kept.progress, typed))) rest.write(null);
  });
  useEffect(() => {
    let isShown = true;
    void reading.then((kept) => void (isShown && restore(kept, () => isShown)));
    return () => void (isShown = false);
  }, [reading]);

  return {
    ...making,
    v,
    set,
    setForm,
    /** What the form begins with after all. Nobody has typed it. */
    begin: (change: (form: Form) => Form) =>
      void reading.then(() => {
        setStart(change);
        setForm(change);
      }),
    /** For the screen's `key`: its cards fold by what they open with. */
    generation,
    /** For `changed`: going back is silent, but for what is not kept. */
    hasFiles: Boolean(v.pendingFile ?? v.outing?.coverLocal),
    /** The event is there. Another form by that name may have been opened since, and typed in. */
    async saved(): Promise<void> {
      isSaved.current = true;
      const kept = await file.read();
      if (kept && textsOf(kept.form) === latest.current.texts) file.write(null);
    },
  };
}

export const FILES_LOST = 'Текст останется в этой форме, а выбранные файлы нужно будет прикрепить снова.';
