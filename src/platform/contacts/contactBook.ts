/* eslint-disable @typescript-eslint/no-require-imports -- a package throws when it is loaded in a build without it */
import { askUnlessGranted } from '../native/askUnlessGranted';
import { optional } from '../native/optional';
import { type OpenContactBook } from './contactBook.types';

export const openContactBook: OpenContactBook = optional(() => {
  const contacts = require('expo-contacts') as typeof import('expo-contacts');
  const crypto = require('expo-crypto') as typeof import('expo-crypto');
  const { FULL_NAME, GIVEN_NAME, FAMILY_NAME, PHONES } = contacts.ContactField;
  return {
    mayRead: () => askUnlessGranted(contacts.getPermissionsAsync, contacts.requestPermissionsAsync),
    async read() {
      const all = await contacts.Contact.getAllDetails([FULL_NAME, GIVEN_NAME, FAMILY_NAME, PHONES]);
      return all.map(({ fullName, givenName, familyName, phones }) => ({
        name: (fullName || [givenName, familyName].filter(Boolean).join(' ')).trim(),
        numbers: (phones ?? []).map(({ number }) => number ?? ''),
      }));
    },
    digest: (text: string) => crypto.digestStringAsync(crypto.CryptoDigestAlgorithm.SHA256, text),
  };
});
