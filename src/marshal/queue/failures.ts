import { type ApiError } from '@/core/api/error';
import { sameDay } from '@/core/time/localDay';

import { type MarshalMark } from '../records';
import { type RefusedMark } from './queueFile';

/** No answer has come, or not the server's own. */
export const isOffline = (error: unknown): boolean =>
  Boolean(error) && (error as ApiError).status === undefined;

/** An expired token, a gateway in front of a server that restarts, a limit: none of them has looked at the mark. */
const NOT_NOW = [401, 408, 429, 502, 503, 504];

/** Whether a mark that has failed so is kept, to be sent again. Anything else is the server's refusal. */
export const mayPassLater = (error: unknown): boolean =>
  isOffline(error) || NOT_NOW.includes((error as ApiError).status!);

/** … and whether one that has just been made is: a server that has failed may take it ten seconds later. */
export const isUndecided = (error: unknown): boolean =>
  mayPassLater(error) || (error as ApiError).status! >= 500;

/**
 * A rider who has finished needs no further mark. But one who has finished on another day was marked in that day's
 * scanner, and this may be the only time that there is of him.
 */
export const isNeedless = ({ code, finishedAt }: ApiError, { passedAt }: MarshalMark): boolean =>
  code === 'ALREADY_FINISHED' &&
  (!finishedAt || !passedAt || sameDay(new Date(finishedAt), new Date(passedAt)));

/** What it was refused for may still be on its way from another marshal's phone. */
export const isTriedAgain = ({ path, code, missedCps }: RefusedMark): boolean =>
  Boolean(path && (code === 'NOT_STARTED' || missedCps));

/** The code of what is no refusal, but a doubt: whether the phone's clock was set before these marks, or after them. */
export const CLOCK_SET = 'CLOCK_SET';

/** Where the server has given none. */
export const NO_REASON = 'Сервер не принял отметку';

/** Riders do not start twice. */
export const STARTED_BEFORE = 'Уже стартовали раньше. Время прежнее';

/** The words of a refusal, unless they are the client's stand-in for none. */
export const serverText = ({ message }: ApiError): string | null =>
  message && message !== 'Ошибка сервера' ? message : null;
