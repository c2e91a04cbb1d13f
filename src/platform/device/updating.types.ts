/** True while an over-the-air update is being looked for or downloaded. */
export type UseIsUpdating = () => boolean;
