import { apiPath } from '@/core/api/apiPath';
import { type Id, listOf, type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { usePressLock } from '@/core/load/pressLock';
import { promptPush } from '@/core/push';
import { type EventScreenContext } from '@/events/context/context';
import { openDocuments } from '@/events/page/documents';
import { type Registration } from '@/events/records/registration';
import { afterSheet, type ConfirmOptions, openInfo, runAction } from '@/ui/sheets';

/** Entering an event: one press at a time, from the look at the waiver to the answer. */
export function useJoining(ctx: EventScreenContext) {
  const [locked, once] = usePressLock();
  const join = (work: () => Promise<void>) =>
    void once(async () => {
      if (await ctx.ensureWaiver()) await work().catch(ctx.regError);
    });
  return [locked || ctx.regLoading, join] as const;
}

type BookingAnswer = Sent<{ registration: Registration; missingDocs: string[]; reapplied: boolean }>;

/** A public Wi-Fi's own page is no booking: the rider would come to a place that nobody keeps for him. */
export async function sendBooking(ctx: EventScreenContext, terms: { classId: Id; extras?: string[] }) {
  const reply = await write.post<BookingAnswer>('/registrations', { eventId: ctx.id, ...terms });
  // The network may be gone before the page has been read again.
  if (reply?.registration) ctx.setMyReg(reply.registration);
  await ctx.loadData();
  return { missingDocs: listOf(reply?.missingDocs), reapplied: reply?.reapplied === true };
}

/** Tells that the rider is in. Its button leads to the documents that are missing, and offers notifications. */
export const tellJoined = (title: string, body: string, needsDocuments = false): void =>
  openInfo({
    title,
    body,
    confirmLabel: needsDocuments ? 'Загрузить документы' : 'Понятно',
    onConfirm() {
      if (needsDocuments) openDocuments();
      afterSheet(() => promptPush('event'));
    },
  });

export function askToWithdraw(ctx: EventScreenContext, question: Omit<ConfirmOptions, 'onConfirm'>): void {
  async function withdraw() {
    ctx.setRegLoading(true);
    await write
      .delete(apiPath`/registrations/${ctx.myReg?.id ?? ''}`)
      .finally(() => ctx.setRegLoading(false));
    ctx.setMyReg(null);
    void ctx.loadData();
  }
  void runAction(withdraw, { confirm: { cancelLabel: 'Назад', tone: 'danger', ...question } });
}
