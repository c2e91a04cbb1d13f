import { useState } from 'react';

type FormErrors = Record<string, string | undefined>;

/** One small error state per form: from a field's key to its message. */
export function useFormErrors() {
  const [errors, setErrors] = useState<FormErrors>({});
  const [change] = useState(() => ({
    /** Returns false, so that a check can return its result at the first problem: `return fail('city', '…')`. */
    fail(key: string, message: string): false {
      setErrors((now) => ({ ...now, [key]: message }));
      return false;
    },
    clear: (key: string) => setErrors((now) => (now[key] ? { ...now, [key]: undefined } : now)),
    reset: () => setErrors({}),
  }));
  return { errors, ...change };
}
