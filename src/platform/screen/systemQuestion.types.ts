export type SystemQuestion = { title: string; message: string; no: string; yes: string; onYes: () => void };

/** A dialog of the system itself, which outlives the screen that asked. Everywhere else, ask with `openConfirm`. */
export type AskBySystem = (question: SystemQuestion) => void;
