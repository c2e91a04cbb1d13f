import { type IconName } from '@/ui/Icon';

import { type FeatureKey } from './records';

export type Template = {
  key: 'base' | 'race' | 'crew';
  icon: IconName;
  title: string;
  sub: string;
  /** Whether anybody may join at once, until the founder says otherwise. */
  open: boolean;
  namePlaceholder: string;
  descriptionPlaceholder: string;
  note?: string;
};

export const TEMPLATES: readonly Template[] = [
  {
    key: 'base',
    icon: 'business-outline',
    title: 'Клуб базы или трассы',
    sub: 'шлагбаум, учёт проката и долгов, мерч, чат',
    open: false,
    namePlaceholder: 'Эндуро-база «Лесная»',
    descriptionPlaceholder:
      'Где база, как добраться, часы работы, что есть: прокат, мойка, хранение техники…',
    note: 'Шлагбаум и учёт проката подключаем мы — после создания придёт заявка, свяжемся.',
  },
  {
    key: 'race',
    icon: 'trophy-outline',
    title: 'Гоночная команда',
    sub: 'командный зачёт, взносы, состав и роли',
    open: false,
    namePlaceholder: 'Taiga Racing Team',
    descriptionPlaceholder: 'В каких гонках выступаете, классы, как попасть в состав…',
  },
  {
    key: 'crew',
    icon: 'people-outline',
    title: 'Компания друзей',
    sub: 'общий чат и выезды, без формальностей',
    open: true,
    namePlaceholder: 'Субботние покатушки',
    descriptionPlaceholder: 'Где и когда катаемся, какой уровень…',
    note: 'Мерч, зачёт и аналитику можно включить позже в «Управлении».',
  },
];

export const templateByKey = (key: unknown): Template | undefined => TEMPLATES.find((one) => one.key === key);

export const FEATURE_LIST: readonly { key: FeatureKey; icon: IconName; title: string; sub: string }[] = [
  { key: 'merch', icon: 'bag-handle-outline', title: 'Мерч', sub: 'каталог атрибутики и заказы' },
  { key: 'standings', icon: 'trophy-outline', title: 'Командный зачёт', sub: 'место и очки на странице' },
  {
    key: 'analytics',
    icon: 'stats-chart-outline',
    title: 'Аналитика',
    sub: 'километры, выезды, гонки состава',
  },
];
