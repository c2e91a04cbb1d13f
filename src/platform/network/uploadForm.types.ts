/** A file to send: the phone's address, or the blob: address of a browser's file. */
export type FormFile = { uri: string; name: string; type: string };

/** In the order in which they are sent. */
export type FormPart = readonly [field: string, value: string | FormFile];

export type FormOf = (parts: readonly FormPart[]) => Promise<FormData>;
