import { useEffect, useState } from 'react';

import { apiPath } from '@/core/api/apiPath';

import { getShop } from '../catalogue';
import { type SearchResult } from '../records';

const LEAST_LETTERS = 2;
const PAUSE_MS = 350;

type Shown = { result: SearchResult | 'failed' | null; busy: boolean };
const NOTHING: Shown = { result: null, busy: false };

/** Searches when the typing pauses. What is shown stays until the next search has ended; a late answer is dropped. */
export function useShopSearch(text: string, model: string | undefined): Shown {
  const [shown, setShown] = useState(NOTHING);
  const isLongEnough = text.length >= LEAST_LETTERS;
  if (!isLongEnough && shown !== NOTHING) setShown(NOTHING);

  useEffect(() => {
    if (!isLongEnough) return;
    let counts = true;
    const timer = setTimeout(async () => {
      setShown((now) => ({ ...now, busy: true }));
      const path = apiPath`/search?q=${text}` + (model ? apiPath`&model=${model}` : '');
      const reply = await getShop<SearchResult>(path).catch(() => null);
      if (counts) setShown({ result: reply ?? 'failed', busy: false });
    }, PAUSE_MS);
    return () => {
      counts = false;
      clearTimeout(timer);
    };
  }, [text, model, isLongEnough]);
  return shown;
}
