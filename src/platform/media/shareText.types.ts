/** Hands a text to the share sheet. Where there is none, it is copied. */
export type ShareText = (text: string, title?: string) => Promise<'shared' | 'copied'>;
