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

/** Each distinct number's digest, in the book's order, with the first name that the book has for it. */
export async function hashBook(
  contacts: BookContact[],
  digest: ContactBook['digest'],
): Promise<Map<string, string>> {
  const names = new Map<string, string>();
  for (let from = 0; from < contacts.length; from += CHUNK) {
    await breathe();
    const entries = contacts
      .slice(from, from + CHUNK)
      .flatMap(({ name, numbers }) =>
        numbers.flatMap((written) => numberOf(written) ?? []).map((number) => ({ name, number })),
      );
    const hashes = await Promise.all(entries.map(({ number }) => digest(CONTACT_HASH_PREFIX + number)));
    hashes.forEach((hash, i) => names.set(hash, names.get(hash) || entries[i]!.name));
  }
  return names;
}

/** Those of the server's answer who are news to the rider, each with the name of the book. */
export const findsOf = (reply: DiscoveryReply, names: Map<string, string>): RiderCandidate[] =>
  listOf(reply.contacts)
    .filter(({ status }) => status !== 'friend' && status !== 'blocked')
    .map((person) => ({ ...person, bookName: names.get(person.hash?.toLowerCase() ?? '') || null }));
