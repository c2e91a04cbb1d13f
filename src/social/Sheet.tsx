import { Column } from '@/ui/layout';
import { AppSheet, type AppSheetProps } from '@/ui/sheets/AppSheet';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

/** The app's sheet with a hint under its title, and margins for its content. */
export const Sheet = ({ hint, scroll = true, children, ...sheet }: AppSheetProps & { hint?: string }) => (
  <AppSheet scroll={scroll} {...sheet}>
    <Column gap={12} style={{ paddingHorizontal: 18, flexShrink: 1 }}>
      {hint ? (
        <Txt kind="bodySm" color={C.mu2} center style={{ marginTop: -6 }}>
          {hint}
        </Txt>
      ) : null}
      {children}
    </Column>
  </AppSheet>
);
