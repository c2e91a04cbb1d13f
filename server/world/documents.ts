/*
 * Seeds two documents of account 1, one approved and one rejected, the latter with the reason that
 * the rider can read.
 */
import { type RiderDocument } from '@/profile/documents/kinds';

import { PDF, photo } from './media';

export const seedDocuments = (): (RiderDocument & { id: number; ownerId: number })[] => [
  { id: 1, ownerId: 1, type: 'INSURANCE', status: 'APPROVED', fileUrl: PDF.url },
  {
    id: 2,
    ownerId: 1,
    type: 'MEDICAL',
    status: 'REJECTED',
    rejectReason: 'На снимке не видно печати врача',
    fileUrl: photo('stones').url,
  },
];
