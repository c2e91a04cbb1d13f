/*
 * Keeps each account's own settings in a map by account id. `newProfile` lays the few seeded
 * values over a full set of blanks, so a field added to `untouched` gets its default in the seeded
 * accounts too. The other accounts have no entry until `detailsOf` is first asked for them.
 */
import { type PushPrefs, type RoleApplications, type SocialLink, type StatsPrivacy } from '@/profile/records';

/** What only an account's owner changes, besides the name, the city and the picture that everybody sees. */
const untouched = () => ({
  preferredNumber: null as number | null,
  birthDate: '',
  gender: '',
  email: null as string | null,
  discoverable: true,
  deletionRequestedAt: null as string | null,
  statsPrivacy: 'all' as NonNullable<StatsPrivacy['privacy']>,
  socials: [] as SocialLink[],
  pushPrefs: {} as PushPrefs,
  applications: {} as NonNullable<RoleApplications['applications']>,
});
export type Details = ReturnType<typeof untouched>;

const link = (platform: 'telegram' | 'vk', handle: string, isPublic = true): SocialLink => ({
  platform,
  handle,
  url: `https://${platform === 'vk' ? 'vk.com' : 't.me'}/${handle.replace('@', '')}`,
  isPublic,
});

/**
 * A function, so that each world gets objects and lists of its own to change.
 */
const seedDetails = (): [accountId: number, Partial<Details>][] => [
  [
    1,
    {
      preferredNumber: 74,
      birthDate: '1992-05-14',
      gender: 'M',
      socials: [link('telegram', '@ostra_example_kedrov'), link('vk', 'ostra_example_kedrov', false)],
      applications: {
        TRAINER: {
          status: 'rejected',
          orgName: 'Артём Кедров',
          city: 'Миасс',
          contact: '+79000000001',
          experience: 'Учу новичков ездить стоя.',
          rejectReason: 'не указаны площадка и стаж',
        },
      },
    },
  ],
  [
    2,
    {
      preferredNumber: 7,
      birthDate: '1988-11-02',
      gender: 'F',
      email: 'belova@ostra.example',
      socials: [link('telegram', '@ostra_example_belova')],
    },
  ],
  [8, { birthDate: '1999-03-21', gender: 'F', statsPrivacy: 'friends' }],
  [9, { preferredNumber: 450, birthDate: '1981-07-30', gender: 'M', statsPrivacy: 'none' }],
];

export const newProfile = () => ({
  details: new Map(seedDetails().map(([id, seeded]) => [id, { ...untouched(), ...seeded }])),
});

/** To read and to change. */
export function detailsOf(
  { profile }: { profile: ReturnType<typeof newProfile> },
  accountId: number,
): Details {
  // The blanks are stored before they are returned. Callers change the very object they get, and a
  // change to one outside the map would be lost.
  if (!profile.details.has(accountId)) profile.details.set(accountId, untouched());
  return profile.details.get(accountId)!;
}
