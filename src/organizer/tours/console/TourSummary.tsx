import { dotted } from '@/core/text/names';
import { formatDate, tzOf } from '@/events/dates';
import { dayWord } from '@/events/vocabulary';
import { Bar } from '@/ui/Bar';
import { Column, Row } from '@/ui/layout';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { daysOf } from '../editors/form';
import { SummaryCard } from '../frame/blocks';
import { ACC } from '../frame/look';
import { seatsLine } from './standing';
import { type Tour } from './useTour';

export function TourSummary({ tour: { data, form } }: { tour: Tour }) {
  const { title, status, startDate, city } = data.event;
  const days = daysOf(form);
  const { text, share, countdown } = seatsLine(data);
  return (
    <SummaryCard
      title={title ?? ''}
      meta={dotted(formatDate(startDate, tzOf(data.event)), `${days} ${dayWord(days)}`, city)}
      accent={ACC}
      status={status}
      isPrivate={form.isPrivate}
      words={{ cancelled: 'Отменён', finished: 'Завершён', private: 'Приватный', open: 'Открытый' }}
    >
      {status === 'CANCELLED' || status === 'FINISHED' ? null : (
        <Column gap={6}>
          <Row>
            <Txt kind="caption" grow>
              {text}
            </Txt>
            {countdown ? (
              <Txt kind="note" color={C.mu}>
                {countdown}
              </Txt>
            ) : null}
          </Row>
          {share === null ? null : <Bar label="Занято мест" share={share} color={ACC} />}
        </Column>
      )}
    </SummaryCard>
  );
}
