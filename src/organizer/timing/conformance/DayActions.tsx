import { type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { dotted } from '@/core/text/names';
import { Button } from '@/ui/controls/Button';
import { Row } from '@/ui/layout';
import { type ActionOptions, openInfo, openPrompt, showToast, useAction } from '@/ui/sheets';
import { C, HUE } from '@/ui/theme';

import { readThreshold } from './summary';

type DayActionsProps = {
  /** Of the event's conformance. */
  path: string;
  day: number;
  threshold: number;
  pending: number;
  onThreshold: (metres: number) => void;
  reload: () => Promise<void>;
};

type Counts<Name extends string> = Sent<Record<Name, number>> | null;

const QUESTIONS = {
  ACCEPT: (day: number): ActionOptions['confirm'] => ({
    title: 'Принять все срезки',
    body: `Все предложенные штрафы за срезки (день ${day}) будут применены к участникам.`,
    confirmLabel: 'Применить',
  }),
  REJECT: (day: number): ActionOptions['confirm'] => ({
    title: 'Отклонить все срезки',
    body: `Все предложенные срезки (день ${day}) будут отклонены без штрафов.`,
    confirmLabel: 'Отклонить',
    tone: 'danger',
  }),
};

/** What is done to all riders of a day at once. */
export function DayActions({ path, day, threshold, pending, onThreshold, reload }: DayActionsProps) {
  const [analysing, runAnalysis] = useAction();
  const [resolving, runResolution] = useAction();

  async function analyse() {
    const counts = await write.post<Counts<'analyzed' | 'flagged' | 'noData'>>(`${path}/analyze`, { day });
    await reload();
    openInfo({
      title: 'Анализ завершён',
      body: `Проверено: ${counts?.analyzed ?? 0}\nС пропусками: ${counts?.flagged ?? 0}\nБез данных: ${counts?.noData ?? 0}`,
    });
  }

  const askThreshold = () =>
    openPrompt({
      title: 'Порог срезки',
      body: 'Пропуск эталона короче порога не считается срезкой (GPS-шум). После смены порога запустите анализ заново.',
      placeholder: 'метры (50–5000)',
      initial: String(threshold),
      confirmLabel: 'Сохранить',
      multiline: false,
      keyboardType: 'number-pad',
      async onConfirm(text) {
        const missedMinM = readThreshold(text);
        if (!missedMinM) return showToast({ text: 'Порог: 50–5000 м', tone: 'danger' });
        await write.post(`${path}/settings`, { missedMinM });
        onThreshold(missedMinM);
        showToast(`Порог ${missedMinM} м сохранён — запустите анализ заново`);
      },
    });

  const resolveAll = (action: keyof typeof QUESTIONS) =>
    runResolution(
      async () => {
        const counts = await write.post<Counts<'resolved' | 'skippedLive'>>(`${path}/resolve-all`, {
          day,
          action,
        });
        await reload();
        const skipped = counts?.skippedLive;
        showToast(
          dotted(
            `Обработано срезок: ${counts?.resolved ?? 0}`,
            skipped && `пропущено ${skipped}: у участников нет полного трека, решайте вручную`,
          ),
        );
      },
      { confirm: QUESTIONS[action](day) },
    );

  return (
    <>
      <Button
        icon="analytics"
        label={analysing ? 'Анализируем...' : `Проанализировать день ${day}`}
        busy={analysing}
        onPress={() => runAnalysis(analyse)}
      />
      <Row wrap gap={6}>
        <Button small look="plain" label={`Порог ${threshold} м`} onPress={askThreshold} />
        {pending ? (
          <>
            <Button
              small
              look="tinted"
              color={HUE.green}
              label={`Принять все (${pending})`}
              disabled={resolving}
              onPress={() => resolveAll('ACCEPT')}
            />
            <Button
              small
              look="tinted"
              color={C.red}
              label="Отклонить"
              disabled={resolving}
              onPress={() => resolveAll('REJECT')}
            />
          </>
        ) : null}
      </Row>
    </>
  );
}
