import { apiPath } from '@/core/api/apiPath';
import { type Arrived } from '@/core/api/arrived';
import { type Id, listOf, sameId } from '@/core/api/record';
import { write } from '@/core/api/write';
import { fmtClock } from '@/core/time/clock';
import {
  type ActionOptions,
  openActions,
  openPrompt,
  type PromptOptions,
  runAction,
  showToast,
} from '@/ui/sheets';
import { another } from '@/ui/sheets/another';

import { type Attempt, type CpTime, type RaceResultRow, type TimingMode } from '../records';
import { isMissed } from '../table/timeline';
import { addLap } from './addLap';
import { penaltyBody, type PenaltyTarget } from './penalty';
import { wallToIso } from './wallToIso';

export type OutStatus = 'DNF' | 'DSQ';
const TAKING_OUT = { DNF: 'пометить сошедшим (DNF)', DSQ: 'дисквалифицировать (DSQ)' };

function askTime(attempt: Attempt, words: PromptOptions, send: (passedAt: string) => Promise<unknown>) {
  openPrompt({
    ...words,
    multiline: false,
    optional: false,
    keyboardType: 'numbers-and-punctuation',
    onConfirm(text) {
      const passedAt = wallToIso(text ?? '', attempt.startTime);
      return passedAt ? send(passedAt) : showToast({ text: 'Формат времени: 13:55:47', tone: 'danger' });
    },
  });
}

type Results = { reload: () => unknown; readRows: () => Promise<RaceResultRow[]> };

/** What an organiser changes in a result. Each is one request, after which the server counts anew. */
export function corrections(eventId: string, mode: TimingMode, { reload, readRows }: Results) {
  const race = apiPath`/events/${eventId}/race`; // only a race has laps
  const base = mode === 'race' ? race : apiPath`/events/${eventId}/qualification`;
  const correct = (request: () => Promise<unknown>, options?: ActionOptions) =>
    runAction(() => request().then(() => void reload()), options);
  const removing = new Set<Id>();

  return {
    /** Asked for the status that a row has already, it takes the rider back. */
    confirmStatus(row: RaceResultRow, target: OutStatus) {
      const isReturn = row.status === target;
      const status = isReturn ? 'FINISHED' : target;
      void correct(() => write.patch(base + apiPath`/results/${row.id}`, { status }), {
        confirm: {
          title: `№${row.start_number ?? '—'}`,
          body: `${isReturn ? 'вернуть в зачёт' : TAKING_OUT[target]}? Действие попадёт в протокол.`,
          confirmLabel: isReturn ? 'Вернуть' : 'Применить',
          tone: isReturn ? 'accent' : 'danger',
        },
      });
    },

    addPenalty(target: PenaltyTarget, minutes: number, reason: string, arrived: Arrived) {
      const body = penaltyBody(mode, target, minutes, reason);
      const penaltiesOf = (row?: RaceResultRow) => listOf(row?.penalties);
      return correct(() =>
        arrived({
          what: body,
          send: (clientRequestId) => write.post(`${base}/penalties`, { ...body, clientRequestId }),
          read: async () => penaltiesOf((await readRows()).find(({ id }) => sameId(id, target.row.id))),
          before: penaltiesOf(target.row),
          isIt: (one) => Number(one.penalty_sec) === body.penaltySec && (one.reason || null) === body.reason,
          wantsAnother: another('штраф'),
        }),
      );
    },

    async delPenalty(id: Id) {
      if (removing.has(id)) return;
      removing.add(id);
      if (!(await correct(() => write.delete(base + apiPath`/penalties/${id}`)))) removing.delete(id);
    },

    lapAdd(attempt: Attempt) {
      askTime(
        attempt,
        {
          title: 'Добавить проезд финиша',
          body: `Старт участника ${fmtClock(attempt.startTime)}. Введите время проезда — часы:минуты:секунды. Круги перенумеруются по времени, итог пересчитается.`,
          placeholder: '13:55:47',
          confirmLabel: 'Добавить',
        },
        (passedAt) =>
          correct(() => addLap(race, attempt.id, passedAt, readRows), {
            done: { text: 'Проезд добавлен', tone: 'ok' },
          }),
      );
    },

    lapMenu(attempt: Attempt, mark: CpTime, title: string) {
      const path = race + apiPath`/results/${attempt.id}/laps/${mark.id!}`;
      // A missed one may carry a time from the epoch's start: offered as it is, it would become a pass.
      const passedAt = isMissed(mark) ? null : mark.passedAt;
      const clock = fmtClock(passedAt);
      const words = { title: 'Новое время проезда', body: 'Часы:минуты:секунды', confirmLabel: 'Сохранить' };
      const held = passedAt ? { placeholder: clock, initial: clock } : { placeholder: '13:55:47' };
      openActions({
        title,
        subtitle: `Проезд ${clock} · круг ${mark.lapNumber}`,
        items: [
          {
            label: 'Изменить время',
            icon: 'time-outline',
            onPress: () =>
              askTime(attempt, { ...words, ...held }, (passedAt) =>
                correct(() => write.patch(path, { passedAt })),
              ),
          },
          {
            label: 'Удалить отметку',
            icon: 'trash-outline',
            tone: 'danger',
            onPress: () =>
              void correct(() => write.delete(path), {
                confirm: {
                  title: 'Удалить отметку?',
                  body: `${title}, ${clock}. Круги перенумеруются, итог пересчитается.`,
                  confirmLabel: 'Удалить',
                  tone: 'danger',
                },
              }),
          },
        ],
      });
    },
  };
}
export type Corrections = ReturnType<typeof corrections>;
