import { mediaUrl } from './media';

export type ClubRole = 'OWNER' | 'ADMIN' | 'MODERATOR' | 'TREASURER' | 'MECHANIC' | 'MEMBER';

export type Club = {
  id: string;
  name: string;
  label: 'клуб' | 'команда';
  city: string;
  logoUrl: string | null;
  visibility: 'open' | 'request';
  /** Account → its role. */
  members: Record<number, ClubRole>;
};

const members = (...ids: number[]) => Object.fromEntries(ids.map((id) => [id, 'MEMBER' as const]));

export const seedClubs = (): Club[] => [
  {
    id: '11',
    name: 'Таганай Эндуро',
    label: 'клуб',
    city: 'Златоуст',
    logoUrl: mediaUrl('seed/clubs/1.jpg'),
    visibility: 'request',
    members: {
      ...members(1, 8, 9, 13, 17, 22, 25, 26, 32, 34, 40),
      2: 'OWNER',
      3: 'MODERATOR',
      4: 'MECHANIC',
      6: 'ADMIN',
    },
  },
  {
    id: '12',
    name: 'Уральские лешие',
    label: 'клуб',
    city: 'Екатеринбург',
    logoUrl: mediaUrl('seed/clubs/2.jpg'),
    visibility: 'open',
    members: { ...members(11, 18, 20, 21, 24, 30, 31, 38, 39), 5: 'OWNER' },
  },
  {
    id: '13',
    name: 'Два такта',
    label: 'команда',
    city: 'Уфа',
    logoUrl: mediaUrl('seed/clubs/3.jpg'),
    visibility: 'request',
    members: { ...members(15, 16, 28, 35), 7: 'OWNER', 19: 'TREASURER' },
  },
];

export const clubsOf = ({ clubs }: { clubs: Club[] }, userId: number): Club[] =>
  clubs.filter((club) => club.members[userId]);
