import { ApiError, isWebPage } from '@/core/api/error';
import { getToken } from '@/core/api/token';
import { readAgainAfter } from '@/core/load/again';
import { holdUnsaved } from '@/core/state/unsaved';
import { type FormFile, type FormPart, NoReply, upload } from '@/platform/network/upload';
import { API_URL } from '@/settings';

export type { FormFile } from '@/platform/network/upload';

/** Cancels an upload. Never fails, also when there is nothing left to cancel. */
export type UploadTask = { abort(): void };

/** Parts are sent in this order; a list sends its files under one name. Empty values are left out. */
export type UploadFields = Record<
  string,
  string | number | boolean | FormFile | readonly FormFile[] | null | undefined
>;

export type UploadOptions = {
  /** 0 to 1. All bytes may have left long before the server answers. */
  onProgress?: (fraction: number) => void;
  /** Gets the handle before anything is sent. */
  onTask?: (task: UploadTask) => void;
  timeoutMs?: number;
  /** Whose files these are, where several uploads belong together. Otherwise whoever is signed in now. */
  token?: string | null;
  /** What a refusal says that brings no text of its own. */
  refusal?: string;
};

export class UploadError extends ApiError {
  /** The rider's own cancel: nothing to report. */
  aborted = false;
  /** Its time has run out. */
  late?: boolean;
  /** Which file of a post failed, from 0. */
  fileIndex?: number;
}

const QUARTER_OF_AN_HOUR_MS = 900_000;
const WITHOUT_REPLY: Record<NoReply['why'], string> = {
  lost: 'Обрыв соединения при загрузке',
  late: 'Загрузка не уложилась в отведённое время',
  stopped: 'Загрузка отменена',
};

export function cancelled(): UploadError {
  const error = new UploadError(WITHOUT_REPLY.stopped);
  error.aborted = true;
  return error;
}

function partsOf(fields: UploadFields): FormPart[] {
  return Object.entries(fields).flatMap(([name, value]): FormPart[] => {
    if (value === null || value === undefined || value === '') return [];
    if (typeof value !== 'object') return [[name, String(value)]];
    return [value].flat().map((file) => [name, file]);
  });
}

function parsed(text: string): Record<string, any> {
  try {
    const value: unknown = JSON.parse(text);
    return typeof value === 'object' && value ? value : {};
  } catch {
    return {};
  }
}

async function send(
  path: string,
  body: readonly FormPart[] | string,
  { onProgress, onTask, timeoutMs = QUARTER_OF_AN_HOUR_MS, token, refusal }: UploadOptions,
): Promise<Record<string, any>> {
  const stop = new AbortController();
  onTask?.({ abort: () => stop.abort() });
  const letGo = holdUnsaved();
  const { status, text } = await upload({
    url: API_URL + path,
    token: token === undefined ? await getToken() : token,
    body,
    timeoutMs,
    signal: stop.signal,
    onProgress,
  })
    .finally(letGo)
    .catch((error: unknown) => {
      const why = error instanceof NoReply ? error.why : 'lost';
      if (why === 'stopped') throw cancelled();
      throw Object.assign(new UploadError(WITHOUT_REPLY[why]), why === 'late' && { late: true });
    });
  const reply = parsed(text);
  if (status >= 200 && status < 300) {
    if (!isWebPage(text)) return reply;
    throw Object.assign(new UploadError(WITHOUT_REPLY.lost), { foreignPage: true });
  }
  throw new UploadError(
    reply.error ? String(reply.error) : (refusal ?? `Сбой загрузки (код ${status})`),
    // A 401 is shown by the sign-in screen, which only the API client opens: with this status nobody would see it.
    status === 401 ? undefined : status,
  );
}

/** The same road as `sendFiles` for a JSON text: the last word of an upload in several steps. */
export async function post<T>(
  path: string,
  body: readonly FormPart[] | string,
  options: UploadOptions = {},
): Promise<T> {
  try {
    return (await send(path, body, options)) as T;
  } catch (error) {
    readAgainAfter(error as UploadError);
    throw error;
  }
}

/**
 * Sends files to the server, with the form's other fields. Resolves with the reply; fails with an UploadError whose
 * message is meant for the rider. It has the three ends of a `write`, and after an unknown one reads again as that does.
 */
export const sendFiles = <T = any>(path: string, fields: UploadFields, options?: UploadOptions): Promise<T> =>
  post(path, partsOf(fields), options);
