import { Column } from '../layout';
import { C } from '../theme';
import { Txt } from '../Txt';
import { AppSheet, type AppSheetProps } from './AppSheet';

/** The app's sheet with margins for its content, which is mounted at every opening. `hint` stands under its title. */
export const PaddedSheet = ({
  hint,
  scroll = true,
  children,
  ...sheet
}: AppSheetProps & { hint?: string }) => (
  <AppSheet scroll={scroll} {...sheet}>
    <Column gap={12} style={{ paddingHorizontal: 16, flexShrink: 1 }}>
      {hint ? (
        <Txt kind="bodySm" color={C.mu2} center style={{ marginTop: -6 }}>
          {hint}
        </Txt>
      ) : null}
      {children}
    </Column>
  </AppSheet>
);
