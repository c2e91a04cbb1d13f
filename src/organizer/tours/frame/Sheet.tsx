import { useDraft } from '@/ui/form';
import { type AppSheetProps } from '@/ui/sheets/AppSheet';
import { PaddedSheet } from '@/ui/sheets/PaddedSheet';

/** A console's sheet: while it is open, a load that fails does not take the screen from under it. */
export function Sheet(sheet: AppSheetProps) {
  useDraft(sheet.visible);
  return <PaddedSheet {...sheet} />;
}
