import { type ReadinessKey } from './records';

type ReadinessItem = { key: ReadinessKey; label: string; line: string; button: string; route: string };

/** What organisers rely on, and where each is done. */
export const READINESS_ITEMS: ReadinessItem[] = [
  {
    key: 'profile',
    label: 'Профиль',
    line: 'Фото, имя, город и дата рождения',
    button: 'Заполнить',
    route: '/profile',
  },
  {
    key: 'vehicle',
    label: 'Техника',
    line: 'Мотоцикл или квадроцикл в гараже',
    button: 'Добавить',
    route: '/garage',
  },
  {
    key: 'document',
    label: 'Документы',
    line: 'Хотя бы один документ: медсправка, страховка, права',
    button: 'Загрузить',
    route: '/documents',
  },
  {
    key: 'ride',
    label: 'Записанный заезд',
    line: 'Хотя бы один трек: запись в приложении, с часов или файлом',
    button: 'Записать',
    route: '/ride',
  },
  {
    key: 'notify',
    label: 'Уведомления',
    line: 'Приглашения на выезды и сообщения организаторов',
    button: 'Включить',
    route: '/account/notifications',
  },
];

const STEP = Math.PI / 5;
/** Radians left free at both ends of a segment. */
const GAP = 0.08;

/** The upper half of a dial that is `width` wide, showing `n` of five. */
export function gaugeShape(n: number, width: number) {
  const stroke = 0.13 * width;
  const radius = width / 2 - stroke / 2 - 0.5;
  const centre = width / 2;
  const at = (angle: number, reach: number) => ({
    x: centre + reach * Math.cos(angle),
    y: centre - reach * Math.sin(angle),
  });
  const segments = READINESS_ITEMS.map((_, i) => {
    const from = at(Math.PI - i * STEP - GAP, radius);
    const to = at(Math.PI - (i + 1) * STEP + GAP, radius);
    return { path: `M${from.x} ${from.y}A${radius} ${radius} 0 0 1 ${to.x} ${to.y}`, lit: i < n };
  });
  return {
    stroke,
    centre,
    segments,
    height: centre + 0.9 * stroke + 1,
    tip: at(Math.PI - Math.min(5, Math.max(0, n)) * STEP, 0.72 * radius),
  };
}
