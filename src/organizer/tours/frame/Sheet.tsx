import { Drafts, useDraft, useDrafts, useLeaveSheet } from '@/ui/form';
import { type AppSheetProps } from '@/ui/sheets/AppSheet';
import { PaddedSheet } from '@/ui/sheets/PaddedSheet';

/**
 * A console's sheet: while it is open, a load that fails does not take the screen from under it. A swipe does not take
 * a draft away without a question.
 */
export function Sheet({ onClose, children, ...sheet }: AppSheetProps) {
  useDraft(sheet.visible);
  const [drafts, losses] = useDrafts();
  const leave = useLeaveSheet(losses.length > 0, onClose, losses.join(' '));
  return (
    <PaddedSheet {...sheet} onClose={leave}>
      <Drafts value={drafts}>{children}</Drafts>
    </PaddedSheet>
  );
}
