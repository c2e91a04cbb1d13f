import { useDraft } from '@/ui/form';
import { Column } from '@/ui/layout';
import { AppSheet, type AppSheetProps } from '@/ui/sheets/AppSheet';

/** A console's sheet. Its content is mounted at every opening, and so begins afresh. */
export function Sheet({ children, ...sheet }: AppSheetProps) {
  useDraft(sheet.visible);
  return (
    <AppSheet scroll {...sheet}>
      <Column gap={10} style={{ paddingHorizontal: 16 }}>
        {children}
      </Column>
    </AppSheet>
  );
}
