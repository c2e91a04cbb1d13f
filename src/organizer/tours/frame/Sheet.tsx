import { Column } from '@/ui/layout';
import { AppSheet, type AppSheetProps } from '@/ui/sheets/AppSheet';

/** A console's sheet. Its content is mounted at every opening, and so begins afresh. */
export const Sheet = ({ children, ...sheet }: AppSheetProps) => (
  <AppSheet scroll {...sheet}>
    <Column gap={10} style={{ paddingHorizontal: 16 }}>
      {children}
    </Column>
  </AppSheet>
);
