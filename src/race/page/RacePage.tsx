import { type ComponentProps, type ReactNode } from 'react';

import { shareMessageOf } from '@/events/page/EventHeader';
import { EventPage } from '@/events/page/EventPage';
import { C } from '@/ui/theme';

import { consoleOf } from './console';

type RacePageProps = Omit<ComponentProps<typeof EventPage>, 'header' | 'glow'> & {
  editLabel: string;
  /** In the header. */
  status?: ReactNode;
};

export const RacePage = ({ editLabel, status, ...page }: RacePageProps) => (
  <EventPage
    {...page}
    glow="255,106,43"
    header={{
      editLabel,
      editTo: consoleOf(page.ctx.id),
      accent: C.acc,
      shareMessage: shareMessageOf('Гонка', page.ctx.event),
      shareLabel: 'Поделиться гонкой',
      children: status,
    }}
  />
);
