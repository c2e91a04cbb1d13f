import { undoTime } from '../undoTime';
import { errorText, isHandled } from './errorText';
import { receiverStack } from './receivers';

export type ToastTone = 'ok' | 'info' | 'danger';
export type ToastAction = { label: string; onPress: () => unknown };
export type ToastMessage = {
  text: string;
  tone: ToastTone;
  /** When it was asked for, in milliseconds. */
  at: number;
  action: ToastAction | null;
};
export type ToastOptions = { text?: string | null; tone?: ToastTone; action?: ToastAction | null };

const hosts = receiverStack<(toast: ToastMessage) => void>();
export const setToastListener = hosts.add;

/** Hands a toast to the newest host. Without one it is dropped. */
export const deliverToast = (toast: ToastMessage) => hosts.top()?.(toast);

const isAction = (action?: ToastAction | null): action is ToastAction =>
  Boolean(action?.label) && typeof action?.onPress === 'function';

/** A short message at the top of the screen. An empty one shows nothing. */
export function showToast(toast: string | ToastOptions | null | undefined): void {
  const { text, tone, action }: ToastOptions = typeof toast === 'string' ? { text: toast } : (toast ?? {});
  if (!text || typeof text !== 'string') return;
  deliverToast({ text, tone: tone ?? 'ok', at: Date.now(), action: isAction(action) ? action : null });
}

/**
 * The end of every failed action of the user. False when nothing is shown, because the API client has already opened
 * the sign-in screen or the second factor's.
 */
export function showError(error: unknown, phrase?: string): boolean {
  if (isHandled(error)) return false;
  showToast({ text: errorText(error, phrase), tone: 'danger' });
  return true;
}

/** Milliseconds on the screen: long enough to be read with a glance aside from the trail. */
export function toastTime({ text, tone, action }: Pick<ToastMessage, 'text' | 'tone' | 'action'>): number {
  const least = tone === 'danger' || action ? 4500 : 2200;
  const ms = Math.min(7000, Math.max(least, 1200 + 55 * text.length));
  return action ? undoTime(ms) : ms;
}
