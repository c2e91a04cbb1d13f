import { own } from '@/core/ownKey';
import { type IconName } from '@/ui/Icon';
import { C, HUE } from '@/ui/theme';

type AwardStyle = { icon: IconName; color: string; hint?: string };

/** Awards that come as a key, without a picture. */
const ACHIEVEMENT_STYLE: Record<string, AwardStyle> = {
  first_ride: {
    icon: 'rocket',
    color: HUE.green,
    hint: 'Запишите первый выезд — или приезжайте на любое событие',
  },
  finisher: { icon: 'flag', color: C.acc, hint: 'Финишируйте в любой гонке' },
  races_10: { icon: 'flag', color: C.acc, hint: 'Выйдите на старт 10 гонок' },
  moto_100h: {
    icon: 'speedometer',
    color: HUE.blue,
    hint: 'Проведите 100 моточасов в седле — гараж считает их сам',
  },
  moto_1000h: { icon: 'speedometer', color: C.pur, hint: 'Проведите в седле 1000 моточасов' },
  social_5: { icon: 'people', color: HUE.blue, hint: 'Добавьте 5 райдеров в друзья' },
  explorer_3: { icon: 'map', color: C.gold, hint: 'Проедьте в трёх разных городах' },
  km_500: { icon: 'navigate', color: HUE.green, hint: 'Проедьте 500 км с записью трека' },
};

export const awardStyle = (key: string | null | undefined, earned = true): AwardStyle =>
  own(ACHIEVEMENT_STYLE, key) ?? { icon: 'ribbon', color: earned ? C.gold : C.mu2 };
