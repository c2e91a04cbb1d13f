/*
 * Turns a role and a ready-made status into pills.
 */
import { own } from '@/core/ownKey';
import { Pill } from '@/ui/Pill';
import { ink } from '@/ui/theme';

import { type StatusPill } from '../status';
import { ROLE_META } from '../vocabulary';

/**
 * A role without an entry in `ROLE_META` draws nothing.
 */
export function RoleBadge({ role }: { role?: string | null }) {
  const meta = own(ROLE_META, role);
  return meta ? (
    <Pill small outlined label={meta.label} color={meta.color} style={{ flexShrink: 0 }} />
  ) : null;
}

/**
 * Only a muted status replaces the background; otherwise `style` is falsy and the pill keeps its
 * own.
 */
export const StatusBadge = ({ status, small }: { status: StatusPill; small?: boolean }) => (
  <Pill
    small={small}
    label={status.label}
    color={status.color}
    style={status.muted && { backgroundColor: ink(0.05) }}
  />
);
