import { useEffect, useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { sameId } from '@/core/api/record';
import { write } from '@/core/api/write';
import { type Query } from '@/core/load/useApi';
import { promptPush } from '@/core/push';
import { useAction } from '@/ui/sheets';

import { type OnRsvp } from '../cards/InviteCard';
import { type EventList, type MyEventsEntry, type RsvpStatus } from '../records/event';
import { useSmoothLayout } from './motion';

/** The card confirms for so long before it leaves the invitations. */
const CONFIRMING_MS = 900;
const HIGHLIGHT_MS = 2000;

/** Answers to invitations, one at a time. `answering` and `highlighted` are ids of events. */
export function useAnswers(mine: Query<EventList<MyEventsEntry>>) {
  const [answering, setAnswering] = useState<string | null>(null);
  const [highlighted, setHighlighted] = useState<string | null>(null);
  const [, run] = useAction();
  const smoothLayout = useSmoothLayout();

  useEffect(() => {
    if (highlighted === null) return;
    const timer = setTimeout(() => setHighlighted(null), HIGHLIGHT_MS);
    return () => clearTimeout(timer);
  }, [highlighted]);

  const show = (id: string, inviteStatus: MyEventsEntry['inviteStatus']) =>
    mine.setData(({ events }) => ({
      events: events?.map((entry) => (sameId(entry.id, id) ? { ...entry, inviteStatus } : entry)),
    }));

  async function send({ id, inviteStatus: before }: MyEventsEntry, status: RsvpStatus) {
    if (status === 'MAYBE') show(id, status);
    try {
      await write.post(apiPath`/events/${id}/rsvp`, { status });
    } catch (error) {
      if (status === 'MAYBE') show(id, before); // without a network no reload will put it right
      throw error;
    }
    if (status === 'MAYBE') return;
    await new Promise((resolve) => setTimeout(resolve, CONFIRMING_MS));
    smoothLayout();
    show(id, status);
    if (status !== 'GOING') return;
    setHighlighted(id);
    void promptPush('event');
  }

  const onRsvp: OnRsvp = (event, status) =>
    run(() => {
      setAnswering(event.id);
      return send(event, status).finally(() => {
        setAnswering(null);
        void mine.reload();
      });
    });

  return { answering, highlighted, onRsvp };
}
