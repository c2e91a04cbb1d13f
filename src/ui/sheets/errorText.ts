import { isStorageFull } from '@/platform/storage/files.types';

/** What a failure may carry: an `ApiError`, a plain `{ error }` reply, or anything else that was thrown. */
type Failure = { message?: unknown; error?: unknown; status?: unknown; needStepUp?: unknown };

const failureOf = (error: unknown): Failure => (typeof error === 'object' && error ? error : {});
const textOf = (value: unknown) => (typeof value === 'string' ? value : '');

const NO_TEXT = 'Ошибка сервера';
const NO_CONNECTION = 'Нет соединения с сервером';

/** Failures after which the API client has already opened the screen that helps: sign-in, or the second factor. */
export function isHandled(error: unknown): boolean {
  const { status, needStepUp } = failureOf(error);
  return status === 401 || Boolean(needStepUp);
}

const capital = (text: string) => text.charAt(0).toUpperCase() + text.slice(1);
const sentence = (text: string) => (/[.!?…]$/.test(text) ? text : `${text}.`);

/** The app's wording of a failure. `phrase` is the failed action as an infinitive: «сохранить настройку». */
export function errorText(error: unknown, phrase?: string): string {
  const failure = failureOf(error);
  const status = Number(failure.status) || 0;
  const said = textOf(failure.message) || textOf(failure.error);
  const failed = phrase && `Не удалось ${phrase}`;
  const because = (reason: string) => (failed ? `${failed}: ${reason}` : capital(reason));

  if (!status && isStorageFull(error))
    return because('на телефоне нет места. Освободите его и попробуйте ещё раз.');
  if (!status) return because('нет связи. Проверьте интернет и попробуйте ещё раз.');
  if (status === 429) return 'Слишком часто. Подождите минуту и повторите.';
  if (status >= 500) return because('сервер не ответил. Попробуйте через пару минут.');
  if (status === 404) return because('этого уже нет — возможно, удалили.');
  if (status === 403) return said && said !== NO_TEXT ? said : 'Недостаточно прав для этого действия.';
  if (!said || said === NO_TEXT || said === NO_CONNECTION) {
    return `${failed || 'Не получилось'}. Попробуйте ещё раз.`;
  }
  return sentence(failed ? `${failed}: ${said.charAt(0).toLowerCase()}${said.slice(1)}` : said);
}
