/*
 * Draws one row of the calendar's list by its kind: a section title, a plan, an invitation or an
 * event. The state of the rider's answers comes in with the row and marks the one it concerns.
 */
import { sameId } from '@/core/api/record';
import { Button } from '@/ui/controls/Button';
import { SectionTitle } from '@/ui/layout';
import { C } from '@/ui/theme';

import { CompactCard } from '../cards/CompactCard';
import { EventCard } from '../cards/EventCard';
import { InviteCard } from '../cards/InviteCard';
import { PopHighlight } from './motion';
import { type CalendarRow } from './rows';
import { type useAnswers } from './useAnswers';

/**
 * Keyed by the state of the archive, while the label names what a press will do.
 */
const TOGGLE = {
  hidden: { label: 'Показать архив', icon: 'chevron-down' },
  shown: { label: 'Скрыть архив', icon: 'chevron-up' },
} as const;

type RowViewProps = ReturnType<typeof useAnswers> & { row: CalendarRow; toggleArchive: () => void };

export function RowView({ row, answering, highlighted, onRsvp, toggleArchive }: RowViewProps) {
  switch (row.kind) {
    case 'title': {
      // A title without an archive state gets no button.
      const toggle = row.archive && (
        <Button small look="link" color={C.mu} iconLast {...TOGGLE[row.archive]} onPress={toggleArchive} />
      );
      return <SectionTitle right={toggle}>{row.title}</SectionTitle>;
    }
    case 'planned':
      // The highlight goes by the event's id, so an event planned on two days lights up in both of
      // its rows.
      return (
        <PopHighlight active={sameId(row.facts.event.id, highlighted)}>
          <CompactCard {...row.facts} occ={row.occ} />
        </PopHighlight>
      );
    case 'invitation':
      // Only the invitation being answered is busy; the others stay open to a tap.
      return <InviteCard event={row.event} busy={sameId(row.event.id, answering)} onRsvp={onRsvp} />;
    case 'event':
      return <EventCard {...row.facts} />;
  }
}
