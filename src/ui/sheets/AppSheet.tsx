import { ActionSheetHost } from './ActionSheetHost';
import { type SheetProps, SheetFrame } from './AppSheetFrame';

export type AppSheetProps = SheetProps & {
  /** Without a host of its own: dialogs and toasts asked for while it is open then lie below it. */
  hostless?: boolean;
};

/** The app's bottom sheet. Dialogs and toasts that its content asks for show above it. */
export const AppSheet = ({ hostless = false, ...sheet }: AppSheetProps) => (
  <SheetFrame {...sheet} host={hostless ? null : <ActionSheetHost inline />} />
);
