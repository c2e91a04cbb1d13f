// The people of the seeded club, and who is signed in as whom.
export type Account = {
  id: number;
  /** "+79000000001" */
  phone: string;
  name: string;
  city: string;
  /** What the person may do besides riding. */
  roles: ('ORGANIZER' | 'MARSHAL' | 'MODERATOR' | 'MECHANIC' | 'ADMIN')[];
};

export const seedAccounts = (): Account[] => [
  { id: 1, phone: '+79000000001', name: 'Артём Кедров', city: 'Миасс', roles: [] },
  { id: 2, phone: '+79000000002', name: 'Марина Белова', city: 'Златоуст', roles: ['ORGANIZER'] },
  { id: 3, phone: '+79000000003', name: 'Тимур Ахметов', city: 'Сатка', roles: ['MARSHAL'] },
  { id: 4, phone: '+79000000004', name: 'Олег Сорокин', city: 'Челябинск', roles: ['MODERATOR', 'MECHANIC'] },
  { id: 5, phone: '+79000000005', name: 'Вера Громова', city: 'Екатеринбург', roles: ['ADMIN'] },
];

let issued = 0;

/** A token of the form that the app reads: its middle part names the account. */
export function tokenFor(account: Account): string {
  const part = (value: unknown) => Buffer.from(JSON.stringify(value)).toString('base64url');
  return `${part({ alg: 'none' })}.${part({ userId: account.id, n: ++issued })}.local`;
}
