/*
 * Names a document kind, finds the rider's document of that kind in a registration, and opens the
 * documents screen.
 */
import { router } from 'expo-router';

import { apiPath } from '@/core/api/apiPath';
import { listOf } from '@/core/api/record';
import { own } from '@/core/ownKey';
import { DOCUMENT_KINDS } from '@/profile/documents/kinds';

import { type Registration } from '../records/registration';

/**
 * A kind missing from the table is shown as its own code rather than as a blank.
 */
export const docLabel = (kind: string): string => own(DOCUMENT_KINDS, kind)?.label ?? kind;

/** The rider's document of that kind, as the event's staff has it. */
export const linkedDoc = (registration: Registration | null | undefined, kind: string) =>
  listOf(registration?.docs).find(({ document }) => document?.type === kind);

/**
 * An empty focus counts as none and opens the plain list.
 */
export const openDocuments = (focus?: string): void =>
  router.navigate(focus ? apiPath`/documents?focus=${focus}` : '/documents');
