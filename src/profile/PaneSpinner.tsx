import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';

/** In place of all that a screen is still loading. */
export const PaneSpinner = ({ color = C.acc }: { color?: string }) => (
  <Spinner size="large" color={color} style={{ flex: 1 }} />
);
