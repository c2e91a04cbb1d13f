import { useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { dropCache } from '@/core/api/client';
import { noConnection } from '@/core/api/error';
import { listOf, type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { pressLock } from '@/core/load/pressLock';
import { promptPush } from '@/core/push';
import { type EventScreenContext } from '@/events/context/context';
import { openDocuments } from '@/events/page/documents';
import { afterSheet, openInfo, showError } from '@/ui/sheets';

import { type Generation } from '../rules/days';
import {
  classChangedWords,
  registeredWords,
  type RegistrationAnswer,
  type RegistrationRequest,
} from './answers';
import { askMotorcycle } from './motorcycles';

function tellRegistered(answer: RegistrationAnswer, generation: Generation): void {
  const [firstMissing] = listOf(answer.missingDocs);
  openInfo({
    ...registeredWords(answer, generation),
    onConfirm() {
      if (firstMissing) openDocuments(generation === 2 ? firstMissing : undefined);
      afterSheet(() => promptPush('event'));
    },
  });
}

/** Entering a race, again after a rejection too, and moving to another class. Neither rejects. */
export function useRegistration(ctx: EventScreenContext, generation: Generation) {
  // Taken at the press: `regLoading` is set only after the waiver, whose look-up takes time too.
  const [lock] = useState(pressLock);

  async function register(classId: string): Promise<void> {
    if (!(await ctx.ensureWaiver())) return;
    ctx.setRegLoading(true);
    try {
      const request: RegistrationRequest = { eventId: ctx.id, classId, motorcycleId: await askMotorcycle() };
      const answer = await write.post<RegistrationAnswer | null>('/registrations', request);
      if (!answer) throw noConnection(); // a public Wi-Fi's own page has registered nobody
      dropCache('/events/mine');
      if (answer.registration) ctx.setMyReg(answer.registration);
      await ctx.loadData(); // with the places that are taken now
      tellRegistered(answer, generation);
    } catch (error) {
      ctx.regError(error);
    } finally {
      ctx.setRegLoading(false);
    }
  }

  async function changeClass(classId: string): Promise<void> {
    ctx.setRegLoading(true);
    try {
      const path = apiPath`/events/${ctx.id}/registration/class`;
      const answer = await write.patch<Sent<{ startNumber: number }> | null>(path, { classId });
      if (!answer) throw noConnection();
      dropCache('/events/mine');
      await ctx.loadData();
      openInfo(classChangedWords(answer.startNumber, generation));
    } catch (error) {
      showError(error);
      await ctx.loadData(); // somebody else may have taken the last place
    } finally {
      ctx.setRegLoading(false);
    }
  }

  return {
    register: (classId: string) => lock.run(() => register(classId)),
    changeClass: (classId: string) => lock.run(() => changeClass(classId)),
  };
}
