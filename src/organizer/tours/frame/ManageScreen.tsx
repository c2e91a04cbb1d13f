import { type ComponentProps } from 'react';

import { useGoBack } from '@/core/links/goBack';
import { IconButton } from '@/ui/controls/IconButton';
import { Cta } from '@/ui/form';
import { type IconName } from '@/ui/Icon';
import { FormScreen } from '@/ui/screen';
import { openActions } from '@/ui/sheets';

type ManageScreenProps = Pick<ComponentProps<typeof FormScreen>, 'scrollRef' | 'onRefresh' | 'children'> & {
  title: string;
  icon: IconName;
  accent: string;
  dirty: boolean;
  dirtySubtitle: string;
  saving: boolean;
  /** With `leave`, it is for the screen to call it once the save has succeeded. */
  onSave: (leave?: () => void) => unknown;
  onShare: () => void;
};

/** A console that offers to save before it is left, by its header and by the phone's back button alike. */
export function ManageScreen({
  icon,
  accent,
  dirty,
  dirtySubtitle,
  saving,
  onSave,
  onShare,
  ...screen
}: ManageScreenProps) {
  const goBack = useGoBack();
  const offerSave = () =>
    openActions({
      title: 'Сохранить изменения?',
      subtitle: dirtySubtitle,
      items: [
        { label: 'Сохранить и выйти', icon: 'save-outline', tone: 'accent', onPress: () => onSave(goBack) },
        { label: 'Выйти без сохранения', icon: 'close-circle-outline', tone: 'danger', onPress: goBack },
      ],
      cancelLabel: 'Остаться',
    });

  return (
    <FormScreen
      {...screen}
      head={{ icon, accent }}
      changed={false}
      asks={dirty}
      onBack={dirty ? offerSave : goBack}
      right={<IconButton bare icon="share-outline" label="Поделиться" color={accent} onPress={onShare} />}
      footer={
        dirty ? (
          <Cta label="Сохранить изменения" accent={accent} busy={saving} onPress={() => onSave()} />
        ) : null
      }
    />
  );
}
