import { readJson, writeJson } from '@/core/state/jsonFile';
import { serial } from '@/core/state/serial';
import { swallow } from '@/core/swallow';
import { documents } from '@/platform/storage/files';

import { type MarshalParticipant } from '../records';

// The riders of an event as last downloaded: numbers are looked up in it where there is no network.

export type MarshalRegsCache = { at: number; list: MarshalParticipant[] };

const pathOf = (eventId: string) => `marshal/regs-${eventId.replace(/[^\w-]/g, '')}.json`;
const inOrder = serial();

export const saveRegs = (eventId: string, list: MarshalParticipant[]): Promise<void> =>
  inOrder(() => writeJson(documents, pathOf(eventId), { at: Date.now(), list })).catch((error) =>
    swallow(error, 'marshal registrations'),
  );

export const loadRegs = (eventId: string): Promise<MarshalRegsCache | null> =>
  readJson<MarshalRegsCache>(documents, pathOf(eventId)).catch(() => null);
