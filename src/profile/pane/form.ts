import { type ProfileRecord } from '../records';

export type ProfileForm = Record<
  'name' | 'city' | 'team' | 'bike' | 'preferredNumber' | 'birthDate' | 'gender' | 'email',
  string
>;

export const formFromProfile = (record: ProfileRecord): ProfileForm => ({
  name: record.name ?? '',
  city: record.city ?? '',
  team: record.team ?? '',
  bike: record.bike ?? '',
  preferredNumber: record.preferredNumber ? String(record.preferredNumber) : '',
  birthDate: record.birthDate ?? '',
  gender: record.gender ?? '',
  email: record.email ?? '',
});

/** Fields of the form as the server takes them. The team is the club's to set. */
export const fieldsToSend = ({
  team,
  email,
  preferredNumber,
  ...texts
}: Partial<ProfileForm>): ProfileRecord => ({
  ...texts,
  ...(email !== undefined && { email: email.trim() || null }),
  ...(preferredNumber !== undefined && {
    preferredNumber: preferredNumber ? parseInt(preferredNumber, 10) : null,
  }),
});

export const startNumber = (typed: string): string => typed.replace(/\D/g, '').slice(0, 3);

export const emailError = (text: string): string | null =>
  !text || /^[^\s@]+@[^\s@]+\.[^\s@]{2,}$/.test(text)
    ? null
    : 'Адрес выглядит некорректно — на него приходят чеки.';

const WANTED: [keyof ProfileForm, string][] = [
  ['name', 'имя'],
  ['city', 'город'],
  ['birthDate', 'дату рождения'],
  ['gender', 'пол'],
  ['preferredNumber', 'стартовый номер'],
  ['email', 'email'],
];

/** Null when nothing is missing. */
export function completeness(form: ProfileForm): { share: number; text: string } | null {
  const missing = WANTED.filter(([field]) => !form[field].trim()).map(([, words]) => words);
  if (!missing.length) return null;
  const filled = WANTED.length - missing.length;
  return {
    share: filled / WANTED.length,
    text: `Заполнено ${filled} из ${WANTED.length} · не хватает: ${missing.join(', ')}`,
  };
}
