import { type ReactNode } from 'react';
import { View } from 'react-native';

import { Column, Row } from '../layout';
import { AppSheet, type AppSheetProps } from '../sheets/AppSheet';
import { Cta } from './footer';
import { useLeaveSheet } from './leave';

type FormSheetProps = AppSheetProps & {
  submitLabel: string;
  onSubmit: () => void;
  /** While it saves, it cannot be closed. */
  busy?: boolean;
  disabled?: boolean;
  /** With it, closing asks first. */
  changed?: boolean;
  accent?: string;
  /** Below the main button: deleting, for one. */
  footer?: ReactNode;
};

/** A few fields and their button, in a sheet. */
export function FormSheet({
  submitLabel,
  onSubmit,
  busy,
  disabled,
  changed = false,
  accent,
  footer,
  onClose,
  children,
  ...sheet
}: FormSheetProps) {
  const leave = useLeaveSheet(changed && sheet.visible, onClose);
  return (
    <AppSheet scroll {...sheet} onClose={busy ? () => {} : leave}>
      <Column style={{ paddingHorizontal: 16 }}>
        <View>{children}</View>
        <Row>
          <Cta label={submitLabel} onPress={onSubmit} busy={busy} disabled={disabled} accent={accent} />
        </Row>
        {footer}
      </Column>
    </AppSheet>
  );
}
