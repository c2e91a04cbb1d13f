import { useEffect, useMemo, useState } from 'react';

import { keptTexts } from '@/core/state/kept';
import { type ActionOptions, showToast, useAction } from '@/ui/sheets';

const forms = keptTexts<object>('forms', {
  file: 'typed-forms.json',
  textsOf: (stored: { owner: string; forms: Record<string, object> }) =>
    Object.entries(stored.forms).map(([name, form]) => [stored.owner, name, form]),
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
  const kept = useMemo(() => forms(name), [name]);
  const isTouched = Object.keys(touched).length > 0;

  useEffect(() => {
    if (isTouched) kept.write(visible || hasFailed ? touched : null);
  }, [isTouched, touched, visible, hasFailed, kept]);

  useEffect(() => {
    let isShown = true;
    function clear() {
      setTouched({});
      kept.write(null);
    }
    function restore(typed: object | null) {
      if (!typed || !isShown) return;
      setTouched((now) => ({ ...typed, ...now }));
      setRestored(true);
      showToast({
        text: 'Здесь то, что вы не успели сохранить',
        tone: 'info',
        action: { label: 'Очистить', onPress: clear },
      });
    }
    void kept.read().then(restore);
    return () => void (isShown = false);
  }, [kept]);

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
