/**
 * Call it when a drag has begun: its end will press nothing. A browser ends the drag of a mouse with a click on what
 * lies under the pointer; a phone takes the press back by itself.
 */
export type IgnoreClickAfterDrag = () => void;
