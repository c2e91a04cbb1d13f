import { type ApiError } from '@/core/api/error';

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

/** The words of a refusal, unless they are the client's stand-in for none. */
export const serverText = ({ message }: ApiError): string | null =>
  message && message !== 'Ошибка сервера' ? message : null;
