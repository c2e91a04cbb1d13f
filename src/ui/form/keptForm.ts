import { useEffect, useState } from 'react';

import { getOwnerId } from '@/core/api/token';
import { own } from '@/core/ownKey';
import { readJson, writeJson } from '@/core/state/jsonFile';
import { newestWriter, serial } from '@/core/state/serial';
import { swallow } from '@/core/swallow';
import { documents } from '@/platform/storage/files';
import { type ActionOptions, showToast, useAction } from '@/ui/sheets';

const FILE = 'typed-forms.json';
type Typed = { owner: string; forms: Record<string, object> };

const inOrder = serial();

async function read(): Promise<Typed | null> {
  const owner = await getOwnerId();
  if (owner === null) return null;
  const typed = await readJson<Typed>(documents, FILE).catch(() => null); // an unreadable one is written anew
  return typed?.owner === owner ? typed : { owner, forms: {} };
}

const readForm = (name: string) => inOrder(async () => own((await read())?.forms ?? {}, name));

/** null forgets the form. */
const writeForm = (name: string, form: object | null) =>
  inOrder(async () => {
    const typed = await read();
    if (!typed) return;
    const { [name]: _, ...others } = typed.forms;
    await writeJson(documents, FILE, { ...typed, forms: form ? { ...others, [name]: form } : others });
  });

type Sheet = { visible: boolean; onClose: () => void };

/**
 * What a rider has touched in a form that lies in a sheet. It outlives the app, which the phone may end during a call,
 * and a save that failed: the form by that name opens with it again. It goes when the form is saved or given up.
 */
export function useKeptForm<Form extends object>(name: string, { visible, onClose }: Sheet) {
  const [touched, setTouched] = useState<Partial<Form>>({});
  const [saving, run] = useAction();
  const [hasFailed, setFailed] = useState(false);
  const [isRestored, setRestored] = useState(false);
  const [keep] = useState(() => {
    const write = newestWriter((form: object | null) => writeForm(name, form));
    return (form: object | null) => void write(form).catch((error) => swallow(error, 'keptForm'));
  });
  const isTouched = Object.keys(touched).length > 0;

  useEffect(() => {
    if (isTouched) keep(visible || hasFailed ? touched : null);
  }, [isTouched, touched, visible, hasFailed, keep]);

  useEffect(() => {
    let isShown = true;
    function clear() {
      setTouched({});
      keep(null);
    }
    function restore(kept: object | undefined) {
      if (!kept || !isShown) return;
      setTouched((now) => ({ ...kept, ...now }));
      setRestored(true);
      showToast({
        text: 'Здесь то, что вы не успели сохранить',
        tone: 'info',
        action: { label: 'Очистить', onPress: clear },
      });
    }
    readForm(name).then(restore, (error) => swallow(error, 'keptForm'));
    return () => void (isShown = false);
  }, [name, keep]);

  return {
    touched,
    change: (part: Partial<Form>) => setTouched((now) => ({ ...now, ...part })),
    saving,
    /** A save may have been tried before, and may have arrived. */
    isRetry: hasFailed || isRestored,
    /** Runs the work that saves the form, as `useAction` does. */
    save(work: () => unknown, options: ActionOptions = {}) {
      const afterFailure = () => {
        setFailed(true);
        return options.afterFailure?.();
      };
      setFailed(false);
      return run(work, { ...options, afterFailure });
    },
    /** Whether leaving would lose something, and the way out: for `FormSheet`, or `useLeaveSheet`. */
    changed: isTouched && !hasFailed,
    leave() {
      onClose();
      if (hasFailed) showToast({ text: 'Не сохранено. Введённое останется в этой форме.', tone: 'info' });
    },
  };
}
