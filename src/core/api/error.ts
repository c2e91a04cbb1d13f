/** The server's details that screens act on. */
const DETAILS = ['missedCps', 'missedFinalFinish', 'needWaiver', 'field', 'duplicates'] as const;

/** Why a request failed. Without a `status` the server has not answered. */
export class ApiError extends Error {
  status?: number;
  code?: string;
  target?: unknown;
  passedAt?: string | null;
  finishedAt?: string | null;
  missedCps?: unknown;
  missedFinalFinish?: boolean;
  needWaiver?: unknown;
  /** The form field that the server rejects. */
  field?: string;
  needStepUp?: boolean;
  duplicates?: unknown;
  /** Somebody else has answered in the server's place: the sign-in page of a public Wi-Fi. */
  foreignPage?: boolean;

  constructor(message: string, status?: number) {
    super(message);
    this.name = 'ApiError';
    if (status !== undefined) this.status = status;
  }
}

/** Nobody knows the end: no answer has come, or a gateway's, as its 504. Whatever else has a status is a refusal. */
export const mayHaveArrived = (failure: unknown): boolean => ((failure as ApiError).status ?? 500) >= 500;

export const noConnection = () => new ApiError('Нет соединения с сервером');

/** The server answers with JSON or with nothing. */
export function isForeignPage(text: string): boolean {
  try {
    if (text.trim()) JSON.parse(text);
    return false;
  } catch {
    return true;
  }
}

/** A page for a browser, in place of what the app has asked for. */
export const isWebPage = (text: string): boolean => text.trimStart().startsWith('<');

export const foreignPage = (): ApiError => Object.assign(noConnection(), { foreignPage: true });

export function refusal(reply: unknown, status: number): ApiError {
  const said = (typeof reply === 'object' && reply ? reply : {}) as Record<string, any>;
  const error = new ApiError(said.error ? String(said.error) : 'Ошибка сервера', status);
  if (said.code) {
    error.code = said.code;
    error.target = said.target || null;
    error.passedAt = said.passedAt || null;
    error.finishedAt = said.finishedAt || null;
  }
  for (const name of DETAILS) if (said[name]) error[name] = said[name];
  if (said.needStepUp) error.needStepUp = true;
  return error;
}
