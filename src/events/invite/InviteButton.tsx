import { Button } from '@/ui/controls/Button';

export const InviteButton = ({ onPress, accent }: { onPress: () => void; accent?: string }) => (
  <Button
    look="tinted"
    icon="person-add"
    color={accent}
    label="Пригласить друзей или клуб"
    onPress={onPress}
  />
);
