/** Whether a view can blur what lies behind it. */
export type CanBlur = boolean;
