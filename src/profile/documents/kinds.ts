import { type Id, type Sent } from '@/core/api/record';
import { own } from '@/core/ownKey';
import { INSURANCE_URL, LICENCE_URL } from '@/settings';
import { type IconName } from '@/ui/Icon';
import { C, HUE } from '@/ui/theme';

export type DocumentKind = 'MEDICAL' | 'INSURANCE' | 'LICENSE' | 'PARENT_CONSENT';

export type RiderDocument = { type: string } & Sent<{
  id: Id;
  /** "PENDING", "APPROVED", "REJECTED". */
  status: string;
  rejectReason: string;
  fileUrl: string;
}>;

type Kind = {
  /** As riders read it. */
  label: string;
  /** In the lists of an event's staff. */
  shortLabel: string;
  /** In the forms that create an event. */
  formLabel: string;
  /** After «загрузить». */
  accusative: string;
  icon: IconName;
  color: string;
  description: string;
  /** Where it can be had online. */
  applyUrl?: string;
};

/** What organisers may ask of a rider, in the order in which it is shown. */
export const DOCUMENT_KINDS: Record<DocumentKind, Kind> = {
  MEDICAL: {
    label: 'Медицинская справка',
    shortLabel: 'Медсправка',
    formLabel: 'Медицинская справка',
    accusative: 'медицинскую справку',
    icon: 'fitness',
    color: HUE.green,
    description:
      'Медицинское заключение о допуске к участию в спортивных соревнованиях по мотоциклетному спорту (УМО в соответствии с приказом Минздрава РФ от 23.10.2020 № 1144н)',
  },
  INSURANCE: {
    label: 'Страховка',
    shortLabel: 'Страховка',
    formLabel: 'Полис страхования',
    accusative: 'страховой полис',
    icon: 'shield-checkmark',
    color: HUE.blue,
    description:
      'Страховой полис от несчастного случая на сумму не менее 100 000 ₽, включающий в покрытие занятия мотоциклетным спортом',
    applyUrl: INSURANCE_URL,
  },
  LICENSE: {
    label: 'Лицензия',
    shortLabel: 'Лицензия',
    formLabel: 'Спортивная лицензия',
    accusative: 'лицензию',
    icon: 'card',
    color: C.gold,
    description:
      'Разрешение на участие в национальных соревнованиях (лицензия) МФР Тип «А» или Тип «С» ФМСМО',
    applyUrl: LICENCE_URL,
  },
  PARENT_CONSENT: {
    label: 'Согласие родителей',
    shortLabel: 'Согласие родителей',
    formLabel: 'Согласие законного представителя',
    accusative: 'согласие родителей',
    icon: 'people',
    color: C.pur,
    description:
      'Нотариально заверенное разрешение от обоих родителей (для спортсменов, не достигших 18 лет)',
  },
};

type Status = { label: string; icon: IconName; color: string };

export const DOCUMENT_STATUSES: Record<'PENDING' | 'APPROVED' | 'REJECTED', Status> = {
  PENDING: { label: 'На проверке', icon: 'time', color: C.gold },
  APPROVED: { label: 'Принят', icon: 'checkmark-circle', color: HUE.green },
  REJECTED: { label: 'Отклонён', icon: 'close-circle', color: C.acc },
};

/** A status that the app does not know is no verdict yet. */
export const statusOf = ({ status }: RiderDocument): Status =>
  own(DOCUMENT_STATUSES, status) ?? DOCUMENT_STATUSES.PENDING;
