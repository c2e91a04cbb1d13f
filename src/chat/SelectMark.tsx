import { Icon } from '@/ui/Icon';
import { C } from '@/ui/theme';

/** Beside a message, a chat or a friend that can be chosen. */
export const SelectMark = ({ checked }: { checked: boolean }) => (
  <Icon name={checked ? 'checkmark-circle' : 'ellipse-outline'} size={24} color={checked ? C.acc : C.mu2} />
);
