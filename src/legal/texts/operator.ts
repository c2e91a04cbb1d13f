import { OPERATOR } from '@/settings';

const { name, ogrn, inn, address, email } = OPERATOR;

/** Inside a sentence. */
export const OPERATOR_NAMED = `${name} (ОГРН ${ogrn}, ИНН ${inn}, адрес: ${address}, электронная почта: ${email})`;

/** Below a document. */
export const OPERATOR_DETAILS = `${name}
ОГРН ${ogrn}, ИНН ${inn}
Адрес: ${address}
Электронная почта: ${email}`;

/** A heading without its number, and the text: paragraphs parted by a blank line, bullets beginning with "•". */
export type Section = [heading: string, text: string];
