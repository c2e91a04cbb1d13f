import { type ImageSourcePropType, type KeyboardTypeOptions } from 'react-native';

import { openAppSettings } from '@/platform/device/appSettings';

import { type IconName } from '../Icon';
import { receiverStack } from './receivers';

export type SheetTone = 'accent' | 'danger' | 'default';

/** Runs when its button is pressed. While its promise is pending, the sheet stays open and shows that it works. */
type Action = () => unknown;

export type ActionItem = {
  label: string;
  sub?: string;
  icon?: IconName;
  /** Drawn instead of the icon: the logo of another app, for example. */
  image?: ImageSourcePropType;
  tone?: SheetTone;
  disabled?: boolean;
  /** The sheet stays for its other lines: whoever copies the card's number copies the sum next. */
  stays?: boolean;
  onPress?: Action;
};

type Common = {
  title: string;
  /** This request is gone, whichever way: answered, dismissed, replaced by another one, never shown. Runs once. */
  onGone?: () => void;
};

export type ConfirmOptions = Common & {
  body?: string;
  confirmLabel?: string;
  cancelLabel?: string;
  tone?: SheetTone;
  /** Asked where a finger may still be tapping: it takes no touch at first. */
  unasked?: boolean;
  /** Learns how long ago the finger came down, for an action that takes its time. */
  onConfirm?: (heldMs?: number) => unknown;
  onCancel?: () => void;
};
export type InfoOptions = Common & {
  body?: string;
  confirmLabel?: string;
  tone?: SheetTone;
  onConfirm?: Action;
};
export type PromptOptions = Common & {
  body?: string;
  placeholder?: string;
  initial?: string;
  confirmLabel?: string;
  cancelLabel?: string;
  tone?: SheetTone;
  maxLength?: number;
  multiline?: boolean;
  /** Whether a blank answer is allowed. */
  optional?: boolean;
  keyboardType?: KeyboardTypeOptions;
  /** Every change, for a text that has to outlast a slip of the finger. */
  onType?: (text: string) => void;
  /** Receives the text without the spaces around it, or null when nothing is left. */
  onConfirm?: (text: string | null) => unknown;
};
export type ActionsOptions = Omit<Common, 'title'> & {
  title?: string;
  subtitle?: string;
  /** Falsy entries are left out, so that a row can depend on a condition. */
  items: readonly (ActionItem | null | undefined | false | '' | 0)[];
  cancelLabel?: string;
  onCancel?: () => void;
};

type Question = {
  title: string;
  body?: string;
  confirmLabel: string;
  cancelLabel: string | null;
  tone: SheetTone;
};
type Ends = {
  id: number;
  /** When it was asked for. */ at: number;
  onCancel?: () => void;
  onGone?: () => void;
};

export type ConfirmRequest = Ends &
  Question &
  Pick<ConfirmOptions, 'unasked' | 'onConfirm'> & { kind: 'confirm' };
export type PromptRequest = Ends &
  Question &
  Pick<PromptOptions, 'placeholder' | 'keyboardType' | 'onType' | 'onConfirm'> &
  Required<Pick<PromptOptions, 'initial' | 'maxLength' | 'multiline' | 'optional'>> & { kind: 'prompt' };
export type ActionsRequest = Ends & {
  kind: 'actions';
  title: string;
  subtitle?: string;
  items: ActionItem[];
  cancelLabel: string;
};
export type SheetRequest = ConfirmRequest | PromptRequest | ActionsRequest;
type Unnumbered<R> = R extends SheetRequest ? Omit<R, 'id' | 'at'> : never;

const hosts = receiverStack<(request: SheetRequest) => void>();
export const setSheetListener = hosts.add;

/** Hands a request to the newest host. False when there is none. */
export function deliverRequest(request: SheetRequest): boolean {
  const show = hosts.top();
  if (show) {
    show(request);
    return true;
  }
  if (request.kind === 'actions') request.onCancel?.();
  request.onGone?.();
  return false;
}

let requests = 0;

const send = (request: Unnumbered<SheetRequest>) =>
  deliverRequest({ ...request, id: ++requests, at: Date.now() });

/**
 * Asks before something is done. Resolves true on the main button, and false on any other end, be it that another
 * request takes the sheet's place. With `onConfirm` it resolves at once, and the action runs while the sheet is open.
 */
export async function openConfirm(options: ConfirmOptions): Promise<boolean> {
  const { confirmLabel = 'Продолжить', cancelLabel = 'Отмена', tone = 'accent', onConfirm, onGone } = options;
  const question = { ...options, kind: 'confirm', confirmLabel, cancelLabel, tone } as const;
  if (onConfirm) return send(question);
  return new Promise((resolve) => {
    send({
      ...question,
      onConfirm: () => resolve(true),
      onGone: () => {
        resolve(false); // too late to change a "true"
        onGone?.();
      },
    });
  });
}

/** Tells something that must be read: one button, no choice. */
export function openInfo(options: InfoOptions): void {
  const { confirmLabel = 'Понятно', tone = 'accent' } = options;
  send({ ...options, kind: 'confirm', confirmLabel, cancelLabel: null, tone });
}

/** Asks for a text. */
export function openPrompt(options: PromptOptions): void {
  send({
    ...options,
    kind: 'prompt',
    initial: options.initial ?? '',
    confirmLabel: options.confirmLabel ?? 'Отправить',
    cancelLabel: options.cancelLabel ?? 'Отмена',
    tone: options.tone ?? 'accent',
    maxLength: options.maxLength ?? 300,
    multiline: options.multiline ?? true,
    optional: options.optional ?? true,
  });
}

/** A menu of actions. */
export function openActions({ title = '', items, cancelLabel = 'Отмена', ...rest }: ActionsOptions): void {
  const rows = (items ?? []).filter((item): item is ActionItem => Boolean(item));
  send({ ...rest, kind: 'actions', title, items: rows, cancelLabel });
}

/** Tells that a permission is missing, and leads to the settings where it is given. */
export function openPermission({ title, body }: { title: string; body?: string }): void {
  const where = 'Включить можно в настройках телефона.';
  void openConfirm({
    title,
    body: body ? `${body} ${where}` : where,
    confirmLabel: 'Открыть настройки',
    cancelLabel: 'Не сейчас',
    onConfirm: openAppSettings,
  });
}
