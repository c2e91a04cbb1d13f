/*
 * Makes the people of the local server and gives the short form in which others see them.
 * `seedAccounts` lays each row of CAST over a `newcomer`, which supplies the id, the phone and the
 * defaults. `personOf` uses the same `newcomer` when an id is unknown, so its callers get a
 * nameless person and need no check for undefined.
 */
import { mediaUrl } from './media';

// The cast: every other seed draws on these people, by their ids. Rider n has the number +7 900 000-00-nn.

export type Role = 'ORGANIZER' | 'GUIDE' | 'TRAINER' | 'MARSHAL' | 'MODERATOR' | 'MECHANIC' | 'ADMIN';

/**
 * An empty name marks an account that has not introduced itself yet.
 */
export type Account = {
  id: number;
  /** "+79000000001" */
  phone: string;
  name: string;
  city: string;
  bike: string;
  avatarUrl: string | null;
  /**
   * Derived from the id as 10000 + id × 137: account 1 has OS10137, account 2 has OS10274. The
   * number differs for each id and has five digits up to id 656.
   */
  ostraId: string;
  /** What the person may do besides riding. */
  roles: Role[];
};

/**
 * A row's place is its rider's id, counted from 1. Add people at the end: a row put in between
 * shifts the ids after it, and the other seeds would then point at the wrong riders. Roles follow
 * the bike, as many as needed or none.
 */
const CAST: [name: string, city: string, bike: string, ...roles: Role[]][] = [
  ['Артём Кедров', 'Миасс', 'Yamaha WR250F'],
  ['Марина Белова', 'Златоуст', 'KTM 300 EXC', 'ORGANIZER', 'GUIDE', 'TRAINER'],
  ['Тимур Ахметов', 'Сатка', 'Beta RR 300', 'MARSHAL'],
  ['Олег Сорокин', 'Челябинск', 'Husqvarna TE 300', 'MODERATOR', 'MECHANIC'],
  ['Вера Громова', 'Екатеринбург', 'GasGas EC 250', 'ADMIN'],
  ['Денис Волков', 'Миасс', 'KTM 350 EXC-F', 'ORGANIZER', 'TRAINER'],
  ['Руслан Галеев', 'Уфа', 'Sherco 300 SE', 'ORGANIZER', 'GUIDE'],
  ['Алёна Соколова', 'Миасс', 'Beta Xtrainer 250'],
  ['Игорь Лапин', 'Златоуст', 'Honda CRF450X'],
  ['Пётр Семёнов', 'Челябинск', 'KTM 250 EXC'],
  ['Кирилл Зуев', 'Екатеринбург', 'Husqvarna FE 350'],
  ['Дарья Мельникова', 'Челябинск', 'Kayo T2 250'],
  ['Сергей Морозов', 'Миасс', 'Suzuki DR-Z400'],
  ['Антон Рябов', 'Сатка', 'GasGas EC 300'],
  ['Максим Орлов', 'Магнитогорск', 'KTM 300 EXC'],
  ['Юлия Фёдорова', 'Уфа', 'Yamaha WR250F'],
  ['Егор Никитин', 'Златоуст', 'Kayo K6-R'],
  ['Виктор Шестаков', 'Екатеринбург', 'Beta RR 390'],
  ['Азат Хасанов', 'Уфа', 'Husqvarna TE 250'],
  ['Роман Белых', 'Пермь', 'Honda CRF250RX'],
  ['Ксения Ершова', 'Екатеринбург', 'KTM Freeride 250 F'],
  ['Николай Тарасов', 'Миасс', 'Yamaha YZ250X'],
  ['Глеб Костин', 'Челябинск', 'Sherco 250 SE'],
  ['Андрей Воронцов-Дашков', 'Тюмень', 'KTM 450 EXC-F'],
  ['Илья Пахомов', 'Златоуст', 'GasGas EC 350F'],
  ['Наталья Зимина', 'Миасс', 'Beta RR 200'],
  ['Степан Крылов', 'Сатка', 'Kayo K2 PRO'],
  ['Марат Юсупов', 'Магнитогорск', 'Husqvarna TE 300'],
  ['Павел Дронов', 'Челябинск', 'KTM 150 EXC'],
  ['Лев Архипов', 'Пермь', 'Suzuki RMX450Z'],
  ['Ольга Стрелец', 'Екатеринбург', 'Honda CRF250F'],
  ['Фёдор Беляев', 'Миасс', 'Beta RR 300'],
  ['Григорий Панин', 'Курган', 'Yamaha WR450F'],
  ['Вадим Лосев', 'Златоуст', 'KTM 300 EXC'],
  ['Ринат Сафин', 'Уфа', 'GasGas EC 300'],
  ['Полина Гаврилова', 'Челябинск', 'Kayo T4 250'],
  ['Семён Уткин', 'Сатка', 'Husqvarna FE 250'],
  ['Борис Князев', 'Тюмень', 'Sherco 300 SEF'],
  ['Ян Ковальский', 'Екатеринбург', 'Beta RR 250'],
  ['Матвей Серов', 'Миасс', 'KTM 250 EXC-F'],
];

/** Without a name yet: the app asks for it. */
export const newcomer = (id: number, phone: string): Account => ({
  id,
  phone,
  name: '',
  city: '',
  bike: '',
  avatarUrl: null,
  ostraId: `OS${String(10_000 + id * 137)}`,
  roles: [],
});

/**
 * Builds new objects at each call, so a change made in one world does not show in another. The
 * spread of `newcomer` must come first, or its empty fields would wipe out the row's. Index 6
 * gives id 7, the phone +79000000007 and the picture 7.jpg.
 */
export const seedAccounts = (): Account[] =>
  CAST.map(([name, city, bike, ...roles], i) => ({
    ...newcomer(i + 1, `+79${String(i + 1).padStart(9, '0')}`),
    name,
    city,
    bike,
    roles,
    avatarUrl: mediaUrl(`seed/avatars/${i + 1}.jpg`),
  }));

/** The ids from … to. */
export const riders = (from: number, to: number): number[] =>
  Array.from({ length: to - from + 1 }, (_, i) => from + i);

/** Somebody as other people's screens name them. */
export function personOf({ accounts }: { accounts: Account[] }, userId: number) {
  const { id, name, avatarUrl, city, bike } =
    accounts.find((account) => account.id === userId) ?? newcomer(userId, '');
  // Picks the fields by name, so the phone and the roles stay out of what other people get.
  return { id, name, avatarUrl, city, bike };
}
