/*
 * Shows which roles a rider holds and takes applications for those in ROLES. Applications are kept
 * in the rider's details by role name, so applying again for the same role replaces the earlier
 * application.
 */
import { type RoleApplications, type RoleName } from '@/profile/records';
import { detailsOf } from '@server/world/profile';

import { type Family, Refusal } from '../ask';

const ROLES: RoleName[] = ['ORGANIZER', 'GUIDE', 'TRAINER'];

/** No staff reads the applications here: one that was sent stays pending. */
export const roles: Family = {
  'GET /roles/my': ({ world, me }): RoleApplications => ({
    granted: ROLES.filter((role) => me.roles.includes(role)),
    applications: detailsOf(world, me.id).applications,
  }),

  'POST /roles/apply'({ world, me, body }) {
    const { orgName, city, contact, experience, agreement } = body;
    // Looking the role up in ROLES limits what can become a key of applications; 'ADMIN', for
    // example, finds nothing and is refused. City is stored but not required.
    const role = ROLES.find((name) => name === body.role);
    if (!role || !orgName || !contact || !experience || !agreement)
      throw new Refusal(400, 'В заявке не хватает данных');
    detailsOf(world, me.id).applications[role] = { status: 'pending', orgName, city, contact, experience };
    return { ok: true };
  },
};
