export type BookContact = { name: string; numbers: string[] };

export type ContactBook = {
  /** Asks for the permission unless it is granted. */
  mayRead(): Promise<boolean>;
  read(): Promise<BookContact[]>;
  /** SHA-256 of a text, in small hexadecimal digits: the only form in which a number of the book leaves the phone. */
  digest(text: string): Promise<string>;
};

/** null where there is no book, or nothing to hash it with. */
export type OpenContactBook = () => ContactBook | null;
