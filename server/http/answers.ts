// A handler returns the JSON of a 200, or one of these.

/** An answer of the API's error form: a status, the sentence for the user, details that the client copies. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    message: string,
    readonly details: Record<string, unknown> = {},
  ) {
    super(message);
  }
}

/** A success with another status than 200. */
export class WithStatus {
  constructor(
    readonly status: number,
    readonly value: unknown = null,
  ) {}
}

/** What is no JSON: a picture, a page, a track's file. */
export class Bytes {
  constructor(
    readonly content: Uint8Array | string,
    readonly type: string,
  ) {}
}
