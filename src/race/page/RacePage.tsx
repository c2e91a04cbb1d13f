import { type ComponentProps, type ReactNode } from 'react';

import { shareMessageOf } from '@/events/page/EventHeader';
import { EventPage } from '@/events/page/EventPage';
import { C } from '@/ui/theme';

import { consoleOf } from './console';
import { type Race } from './useRace';

type RacePageProps = Omit<ComponentProps<typeof EventPage>, 'ctx' | 'header' | 'glow'> & {
  race: Race;
  editLabel: string;
  /** In the header. */
  status?: ReactNode;
};

export const RacePage = ({ race: { ctx, reload }, editLabel, status, ...page }: RacePageProps) => (
  <EventPage
    {...page}
    ctx={{ ...ctx, loadData: reload }}
    glow="255,106,43"
    header={{
      editLabel,
      editTo: consoleOf(ctx.id),
      accent: C.acc,
      shareMessage: shareMessageOf('Гонка', ctx.event),
      shareLabel: 'Поделиться гонкой',
      children: status,
    }}
  />
);
