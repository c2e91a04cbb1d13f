import { useEffect, useState } from 'react';

import { type Kept, keptTexts } from '@/core/state/kept';
import { rebased } from '@/core/state/rebased';
import { type ActionOptions, showToast, useAction } from '@/ui/sheets';

const forms = keptTexts<object>('forms', {
  file: 'typed-forms.json',
  textsOf: (stored: { owner: string; forms: Record<string, object> }) =>
    Object.entries(stored.forms).map(([name, form]) => [stored.owner, name, form]),
});

type Sheet = { visible: boolean; onClose: () => void };

type Opening<Form> = {
  /** What the form of something new opens with. It is kept whole, as it stood: tomorrow it would open with another day. */
  start?: Form;
  /** Whether this opening asks for what was kept. If it does not, that waits, and this form is kept by its `otherName`. */
  fits?: (kept: Partial<Form>) => boolean;
  otherName?: string;
};

/** Where a form is kept, and what waits there. */
type Place<Form> = { file: Kept<object>; typed?: Partial<Form> | null };

async function placeOf<Form>(name: string, { fits, otherName }: Opening<Form>): Promise<Place<Form>> {
  const file = forms(name);
  const typed = (await file.read()) as Partial<Form> | null;
  if (typed && (!fits || fits(typed))) return { file, typed };
  if (!otherName) return { file };
  const other = forms(otherName);
  const its = (await other.read()) as Partial<Form> | null;
  return typed || its ? { file: other, typed: its } : { file };
}

/** A form opens with what was typed in it before. */
export const showRestored = (clear: () => unknown): void =>
  showToast({
    text: 'Здесь то, что вы не успели сохранить',
    tone: 'info',
    action: { label: 'Очистить', onPress: clear },
  });

/**
 * What a rider has touched in a form that lies in a sheet. It outlives the app, which the phone may end during a call,
 * and a save that failed: the form by that name opens with it again. It goes when the form is saved or given up.
 */
export function useKeptForm<Form extends object>(
  name: string,
  { visible, onClose }: Sheet,
  opening: Opening<Form> = {},
) {
  const [touched, setTouched] = useState<Partial<Form>>({});
  const [saving, run] = useAction();
  const [hasFailed, setFailed] = useState(false);
  const [isRestored, setRestored] = useState(false);
  const [{ start, place, keep }] = useState(() => {
    const place = placeOf(name, opening);
    const keep = (form: object | null) => void place.then(({ file }) => file.write(form));
    return { start: opening.start, place, keep };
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
    void place.then(({ typed }) => {
      if (!typed || !isShown) return;
      setTouched((now) => rebased<Partial<Form>>(start ?? {}, now, typed));
      setRestored(true);
      showRestored(clear);
    });
    return () => void (isShown = false);
  }, [start, place, keep]);

  return {
    touched,
    change: (part: Partial<Form>) => setTouched((now) => ({ ...start, ...now, ...part })),
    saving,
    /** A save may have been tried before, and may have arrived. */
    isRetry: hasFailed || isRestored,
    /** Runs the work that saves the form, as `useAction` does. */
    save(work: () => unknown, options: ActionOptions = {}) {
      setFailed(false);
      setTouched((now) => ({ ...start, ...now }));
      return run(async () => {
        try {
          await work();
        } catch (error) {
          setFailed(true);
          throw error;
        }
      }, options);
    },
    /** Whether leaving would lose something, and the way out: for `FormSheet`, or `useLeaveSheet`. */
    changed: isTouched && !hasFailed,
    leave() {
      onClose();
      if (hasFailed) showToast({ text: 'Не сохранено. Введённое останется в этой форме.', tone: 'info' });
    },
  };
}
