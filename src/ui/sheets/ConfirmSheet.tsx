import { CancelButton, MainButton, Question } from './parts';
import { type ConfirmRequest } from './requests';

/** What every dialog receives from its host. */
export type DialogProps<Request> = {
  request: Request;
  busy: boolean;
  /** Runs the action of a button, and closes the dialog afterwards. */
  run: (action?: () => unknown) => void;
  dismiss: () => void;
};

export function ConfirmSheet({ request, busy, run, dismiss }: DialogProps<ConfirmRequest>) {
  const { title, body, tone, confirmLabel, cancelLabel, onConfirm } = request;
  return (
    <>
      <Question title={title} body={body} />
      <MainButton
        label={confirmLabel}
        tone={tone}
        busy={busy}
        onPress={(heldMs) => run(onConfirm && (() => onConfirm(heldMs)))}
      />
      <CancelButton label={cancelLabel} busy={busy} onPress={dismiss} />
    </>
  );
}
