/*
 * Builds the route of a checkpoint's scanner and goes there. Where the phase does not fit the kind
 * of scanner, a confirmation stands in between, and declining it leaves the marshal where he was.
 */
import { router } from 'expo-router';

import { apiPath } from '@/core/api/apiPath';
import { type Id } from '@/core/api/record';
import { openConfirm } from '@/ui/sheets';

import { isOffPhase, type Phase } from './racePhase';

/**
 * The qualification has one fixed route with the checkpoint in the query; in the race the
 * checkpoint is part of the path.
 */
export const scannerPath = (eventId: string, checkpointId: Id, isQual: boolean): string =>
  isQual
    ? apiPath`/marshal/qualification-cp?checkpointId=${checkpointId}&eventId=${eventId}`
    : apiPath`/marshal/${checkpointId}?eventId=${eventId}`;

const TOO_EARLY = {
  title: 'Гонка ещё не началась',
  body: 'Отметки в этом сканере идут в гонку, а сейчас по расписанию квалификация. Открыть сканер гонки?',
};
const TOO_LATE = {
  title: 'Квалификация по расписанию закончилась',
  body: 'Отметки в этом сканере идут в квалификацию, а не в гонку. Открыть сканер квалификации?',
};

/** Asks first where the schedule says that the marks would go to the wrong protocol. */
export async function openScanner(
  eventId: string,
  checkpointId: Id,
  isQual: boolean,
  phase: Phase | null,
  how: 'navigate' | 'replace' = 'navigate',
) {
  const question = { ...(isQual ? TOO_LATE : TOO_EARLY), confirmLabel: 'Открыть' };
  // openConfirm is reached only when the phase is off, so otherwise no sheet appears.
  if (isOffPhase(phase, isQual) && !(await openConfirm(question))) return;
  router[how](scannerPath(eventId, checkpointId, isQual));
}
