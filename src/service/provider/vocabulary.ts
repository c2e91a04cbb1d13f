import { own } from '@/core/ownKey';
import { money, ruNumber } from '@/core/text/numbers';
import { rounded } from '@/garage/format';
import { type IconName } from '@/ui/Icon';

import { type ProviderRecord, type ProviderService } from './records';

type Role = { label: string; icon: IconName };

export const PROVIDER_ROLES: Record<string, Role> = {
  GUIDE: { label: 'Гид', icon: 'compass' },
  TRAINER: { label: 'Тренер', icon: 'fitness' },
  SERVICE: { label: 'Мото-сервис', icon: 'construct' },
  BASE: { label: 'База · прокат', icon: 'home' },
};

export const SERVICE_TYPES: Record<string, string> = {
  GUIDING: 'Сопровождение',
  RENTAL: 'Прокат',
  LODGING: 'Жильё',
  TRAINING: 'Тренировки',
  SERVICE: 'ТО и ремонт',
  OTHER: 'Другое',
};

export const PRICE_UNITS: Record<string, string> = {
  DAY: '₽/день',
  HOUR: '₽/час',
  NIGHT: '₽/ночь',
  ITEM: '₽',
};

export const NOT_A_PARTY =
  'Оплата и детали — напрямую с провайдером. Платформа связывает и проверяет анкеты, но не является стороной сделки.';

export const roleOf = ({ role }: ProviderRecord): Role =>
  own(PROVIDER_ROLES, role) ?? { label: role ?? '', icon: 'person' };

/** "Прокат · до 4 чел." */
export const serviceKind = ({ type, maxGroup }: ProviderService): string =>
  (own(SERVICE_TYPES, type) ?? type ?? '') + (maxGroup ? ` · до ${maxGroup} чел.` : '');

export const servicePrice = ({ price, priceUnit }: ProviderService): string | null =>
  price ? `${ruNumber(price)} ${own(PRICE_UNITS, priceUnit) ?? '₽'}` : null;

export const priceFromText = ({ priceFrom }: ProviderRecord): string | null =>
  priceFrom ? `от ${money(priceFrom)}` : null;

/** "4.7 · 3 отз.". A rating that rests on nothing is not shown. */
export function ratingText({ rating, reviews, ratingExternal }: ProviderRecord): string | null {
  if (rating == null || !(reviews || ratingExternal)) return null;
  return rounded(rating, 1).toFixed(1) + (reviews ? ` · ${reviews} отз.` : '');
}
