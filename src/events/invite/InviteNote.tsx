import { Pressable } from '@/platform/screen/Pressable';
import { Note } from '@/ui/Note';
import { C } from '@/ui/theme';

import { type InviteProps } from './invitations';

/** What went wrong last. A tap takes it away. */
export const InviteNote = ({ invites, now }: InviteProps) =>
  now.note ? (
    <Pressable role="alert" aria-live="polite" onPress={invites.hideNote}>
      <Note color={C.gold}>{now.note}</Note>
    </Pressable>
  ) : null;
