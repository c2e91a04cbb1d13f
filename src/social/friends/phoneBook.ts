import { listOf } from '@/core/api/record';
import { fullPhone } from '@/core/text/phone';
import { type BookContact, type ContactBook } from '@/platform/contacts/contactBook.types';
import { CONTACT_HASH_PREFIX } from '@/settings';

import { type DiscoveryReply, type RiderCandidate } from './records';

/** So many contacts are worked through before touches get their turn. */
const CHUNK = 100;

const breathe = () => new Promise((resolve) => setTimeout(resolve));

function numberOf(written: string): string | null {
  const digits = written.replace(/\D/g, '');
  return fullPhone(digits.length === 10 ? `7${digits}` : digits);
}

export type BookEntry = { hash: string; name: string };

/** Each distinct number's digest, in the book's order, with the first name that the book has for it. */
export async function hashBook(contacts: BookContact[], digest: ContactBook['digest']): Promise<BookEntry[]> {
  const entries: BookEntry[] = [];
  // By the number's last digit: one table of thousands would hold the thread each time that it outgrows its room.
  const known = Array.from({ length: 10 }, () => new Map<string, BookEntry>());

  async function enter(written: string, name: string) {
    const number = numberOf(written);
    if (!number) return;
    const table = known[Number(number.at(-1))]!;
    const earlier = table.get(number);
    if (earlier) return void (earlier.name ||= name);
    const entry = { hash: '', name };
    table.set(number, entry);
    entries.push(entry);
    entry.hash = await digest(CONTACT_HASH_PREFIX + number);
  }

  for (let from = 0; from < contacts.length; from += CHUNK) {
    await breathe();
    const chunk = contacts.slice(from, from + CHUNK);
    await Promise.all(chunk.flatMap(({ name, numbers }) => numbers.map((written) => enter(written, name))));
  }
  return entries;
}

/** Those of the server's answer who are news to the rider, each with the name of the book. */
export const findsOf = (reply: DiscoveryReply, book: BookEntry[]): RiderCandidate[] =>
  listOf(reply.contacts)
    .filter(({ status }) => status !== 'friend' && status !== 'blocked')
    .map((person) => {
      const matched = person.hash?.toLowerCase();
      return { ...person, bookName: book.find(({ hash }) => hash === matched)?.name || null };
    });
