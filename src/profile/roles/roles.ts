import { own } from '@/core/ownKey';
import { type IconName } from '@/ui/Icon';
import { C, HUE } from '@/ui/theme';

import { type ProfileRecord, type RoleApplication, type RoleName } from '../records';

export type Notice = { icon: IconName; color: string; title: string; text: string };

export const ROLES: Record<RoleName, Notice & { placeholder: string }> = {
  ORGANIZER: {
    icon: 'trophy',
    color: C.acc,
    title: 'Организатор соревнований',
    text: 'Публичные гонки и прохваты: афиша, классы, регистрация, хронометраж',
    placeholder: 'Какие соревнования проводите или планируете: формат, трассы, ссылки на афиши и соцсети',
  },
  GUIDE: {
    icon: 'earth',
    color: C.pur,
    title: 'Гид эндуро-туров',
    text: 'Многодневные маршрутные туры с программой и сопровождением',
    placeholder: 'Какие туры водите: регионы, программа, ссылки на соцсети и отзывы',
  },
  TRAINER: {
    icon: 'fitness',
    color: HUE.blue,
    title: 'Тренер',
    text: 'Тренировки на полигоне или трассе, запись по уровню подготовки',
    placeholder: 'Чему и где учите: площадка, уровни, стаж, ссылки на соцсети',
  },
};

export const roleNamed = (name: string | undefined): RoleName =>
  own(ROLES, name) ? (name as RoleName) : 'ORGANIZER';

const STATUSES = {
  pending: {
    icon: 'time',
    color: C.gold,
    title: 'Заявка на рассмотрении',
    text: 'Рассмотрение заявки обычно занимает от 24 до 48 часов. Вы получите пуш-уведомление по результатам проверки.',
  },
  approved: {
    icon: 'checkmark-circle',
    color: HUE.green,
    title: 'Роль подтверждена',
    text: 'Создание событий этого типа открыто',
  },
  rejected: {
    icon: 'close-circle',
    color: C.red,
    title: 'Заявка отклонена',
    text: 'Поправьте данные и отправьте снова',
  },
} satisfies Record<string, Notice>;

export const GRANTED: Notice = { ...STATUSES.approved, text: 'Создание таких событий уже открыто' };

/** A status that the app does not know is no verdict yet. */
export function statusNotice({ status, rejectReason }: RoleApplication): Notice {
  if (status === 'rejected' && rejectReason)
    return { ...STATUSES.rejected, text: `Причина: ${rejectReason}` };
  return own(STATUSES, status) ?? STATUSES.pending;
}

export type RoleForm = Record<'orgName' | 'city' | 'contact' | 'experience', string>;

/** What was sent before; for a first application, what the profile knows. */
export function roleForm(
  application: RoleApplication | null | undefined,
  profile: ProfileRecord | null,
): RoleForm {
  const from = application ?? {
    orgName: profile?.name,
    city: profile?.city,
    contact: profile?.phone,
    experience: '',
  };
  return {
    orgName: from.orgName ?? '',
    city: from.city ?? '',
    contact: from.contact ?? '',
    experience: from.experience ?? '',
  };
}

export function missingIn({ orgName, contact, experience }: RoleForm): string | null {
  if (!orgName.trim() || !contact.trim()) return 'Не хватает данных. Заполните имя и телефон.';
  if (experience.trim()) return null;
  return 'Расскажите о себе. Опишите услуги и опыт — без этого проверить заявку не получится.';
}

export const applicationBody = (role: RoleName, form: RoleForm) => ({
  role,
  orgName: form.orgName.trim(),
  city: form.city.trim() || null,
  contact: form.contact.trim(),
  experience: form.experience.trim(),
  agreement: true, // sending is agreeing, as the note under the button says
});
