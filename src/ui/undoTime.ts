import { overlay } from '@/platform/screen/overlay';

let wanted = 0;

/** Asks for what its owner has set the phone to: that may change while the app is away. */
export async function readUndoTime(): Promise<void> {
  wanted = await overlay.timeToAct();
}

/** How long an undo stays that is offered for `ms`: whoever is slower has told the phone so. */
export const undoTime = (ms: number): number => Math.max(ms, wanted);
