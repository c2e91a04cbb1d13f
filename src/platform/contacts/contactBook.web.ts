import { type OpenContactBook } from './contactBook.types';

export const openContactBook: OpenContactBook = () => null;
