import { useState } from 'react';

import { EventInviteSheet } from './EventInviteSheet';
import { InviteButton } from './InviteButton';

type InviteProps = { eventId: string; kind?: string; accent: string; onClosed?: () => unknown };

/** The button together with its sheet. */
export function Invite({ onClosed, ...sheet }: InviteProps) {
  const [visible, setVisible] = useState(false);
  const close = () => {
    setVisible(false);
    onClosed?.();
  };
  return (
    <>
      <InviteButton accent={sheet.accent} onPress={() => setVisible(true)} />
      <EventInviteSheet {...sheet} visible={visible} onClose={close} />
    </>
  );
}
