import { hoursWord } from '../format';
import { type MaintenanceReminder } from '../records';

export const PLANS = [
  { code: '2T', engine: 'Двухтактный' },
  { code: '4T', engine: 'Четырёхтактный' },
] as const;

export const everyHours = (interval: number): string => `каждые ${interval} ${hoursWord(interval)}`;

export const everyMonths = (interval: number | null | undefined): string =>
  interval ? `раз в ${interval} мес.` : 'разово';

export const intervalText = ({ intervalHours, intervalMonths }: MaintenanceReminder): string =>
  intervalHours ? everyHours(intervalHours) : everyMonths(intervalMonths);

/** The plan that counts as attached. */
export const currentPlan = (inferred: string | null | undefined, hasPlan: boolean): string | null =>
  inferred || (hasPlan ? '2T' : null);

export const attachQuestion = (plan: string, inferred: string | null | undefined) => ({
  title: `Подключить регламент ${plan}?`,
  body: inferred
    ? `Работы регламента ${inferred} будут заменены программой ${plan} от текущих моточасов. Свои работы не изменятся.`
    : `Регламент ${plan} будет собран от текущих моточасов. Свои работы не изменятся.`,
});

export const resetQuestion = (plan: string) => ({
  title: 'Сбросить интервалы к руководству?',
  body: `Работы регламента ${plan} будут пересобраны от текущих моточасов. Отметки выполнения в журнале сохранятся.`,
});
