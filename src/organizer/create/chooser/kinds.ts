import { type RoleName } from '@/profile/records';
import { type IconName } from '@/ui/Icon';
import { C, HUE } from '@/ui/theme';

export type CreateKind = {
  key: string;
  icon: IconName;
  color: string;
  /** Without one, anybody may create it. */
  role?: RoleName;
  section?: string;
  sectionSub?: string;
  title: string;
  sub: string;
  feats: readonly (readonly [icon: IconName, text: string])[];
  route: string;
};

export type Access = 'open' | 'granted' | 'locked';

export const CREATE_KINDS: readonly CreateKind[] = [
  {
    key: 'FRIENDLY',
    icon: 'people-circle',
    color: HUE.green,
    route: '/organizer/create-friendly',
    section: 'СООБЩЕСТВО',
    sectionSub: 'Бесплатно и доступно каждому',
    title: 'Выезд',
    sub: 'Совместные покатушки с друзьями или клубом',
    feats: [
      ['map-outline', 'Маршрут и точка сбора'],
      ['people-outline', 'Приглашения и ответ'],
      ['locate-outline', 'Живые позиции группы'],
      ['eye-off-outline', 'Приватный — без афиши'],
    ],
  },
  {
    key: 'RACE',
    icon: 'trophy',
    color: C.acc,
    role: 'ORGANIZER',
    route: '/organizer/create-race',
    section: 'СПОРТ',
    sectionSub: 'Бесплатно — после верификации организатора',
    title: 'Соревнование',
    sub: 'Гонка или прохват с публичной афишей',
    feats: [
      ['megaphone-outline', 'Афиша в календаре'],
      ['layers-outline', 'Классы и квалификация'],
      ['stopwatch-outline', 'Хронометраж'],
      ['podium-outline', 'Результаты и подиум'],
    ],
  },
  {
    key: 'TOUR',
    icon: 'globe',
    color: C.pur,
    role: 'GUIDE',
    route: '/organizer/create-tour',
    section: 'ТУРЫ И ТРЕНИРОВКИ',
    title: 'Эндуро тур',
    sub: 'Многодневный маршрут с программой и сервисом',
    feats: [
      ['calendar-outline', 'Программа по дням'],
      ['bookmark-outline', 'Бронь мест'],
      ['bicycle-outline', 'Класс-пул техники'],
      ['add-circle-outline', 'Допуслуги'],
    ],
  },
  {
    key: 'TRAINING',
    icon: 'fitness',
    color: HUE.blue,
    role: 'TRAINER',
    route: '/organizer/create-training',
    title: 'Тренировка',
    sub: 'Занятие на полигоне или трассе',
    feats: [
      ['speedometer-outline', 'Уровни подготовки'],
      ['checkmark-done-outline', 'Запись с авто-допуском'],
      ['navigate-outline', 'GPX площадки'],
      ['school-outline', 'Описание программы'],
    ],
  },
];
