/** The place at the right of a screen's title. Nothing stands there now, and it takes no room. */
export const HeaderActions = (_props: Record<string, unknown>) => null;
