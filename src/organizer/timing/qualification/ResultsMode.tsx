import { useEffect } from 'react';

import { ResultsTable } from '@/race/results/ResultsTable';
import { showError } from '@/ui/sheets';

import { type ModeProps } from './setup';
import { readResults } from './usePenalties';

export function ResultsMode({ eventId }: ModeProps) {
  // The table takes results that cannot be read for none, and says nothing.
  useEffect(() => void readResults(eventId).catch((error) => showError(error)), [eventId]);
  return <ResultsTable mode="qualification" eventId={eventId} />;
}
