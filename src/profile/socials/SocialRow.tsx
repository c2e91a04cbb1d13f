import { StyleSheet, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { AppTextInput } from '@/ui/AppTextInput';
import { IconButton } from '@/ui/controls/IconButton';
import { Column, Row } from '@/ui/layout';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { field } from '../card/fieldStyles';
import { type SocialLink } from '../records';
import { useEdit } from '../useEdit';
import { prettyHandle } from './addresses';
import { SocialTile } from './SocialGlyph';
import { socialLabel, socialOf } from './socials';

type SocialRowProps = {
  link: SocialLink;
  editing: boolean;
  onEdit: () => void;
  onCommit: (text: string) => void;
  onPublic: (isPublic: boolean) => void;
  onRemove: () => void;
};

export function SocialRow({ link, editing, onEdit, onCommit, onPublic, onRemove }: SocialRowProps) {
  const label = socialLabel(link.platform);
  const isPublic = link.isPublic !== false;
  const content = (
    <>
      <SocialTile platform={link.platform} />
      <Column grow gap={1}>
        <Txt kind="h2" lines={1}>
          {label}
        </Txt>
        {editing ? (
          <HandleInput
            label={label}
            value={link.handle || link.url}
            placeholder={socialOf(link.platform)?.hint}
            onCommit={onCommit}
          />
        ) : (
          <Txt kind="bodySm" color={C.mu} lines={1}>
            {prettyHandle(link)}
          </Txt>
        )}
      </Column>
    </>
  );
  return (
    <Row gap={0} style={[field.divided, styles.line]}>
      {editing ? (
        <View style={[field.row, styles.main]}>{content}</View>
      ) : (
        <Pressable
          role="button"
          onPress={onEdit}
          onLongPress={onRemove}
          style={({ pressed }) => [field.row, styles.main, pressed && field.pressed]}
        >
          {content}
        </Pressable>
      )}
      <IconButton
        bare
        icon={isPublic ? 'eye' : 'eye-off'}
        color={isPublic ? C.grn : C.mu2}
        label={isPublic ? 'Скрыть из паспорта' : 'Показать в паспорте'}
        onPress={() => onPublic(!isPublic)}
      />
    </Row>
  );
}

type HandleInputProps = {
  label: string;
  value: string;
  placeholder?: string;
  onCommit: (text: string) => void;
};

function HandleInput({ label, value, placeholder, onCommit }: HandleInputProps) {
  const { input } = useEdit({ value, onCommit, startsOpen: true });
  return (
    <AppTextInput
      {...input}
      aria-label={label}
      placeholder={placeholder}
      placeholderTextColor={C.mu2}
      autoCapitalize="none"
      style={[field.input, styles.handle]}
    />
  );
}

const styles = StyleSheet.create({
  line: { paddingRight: 6 },
  main: { flex: 1, paddingLeft: 14, paddingRight: 4 },
  handle: { fontWeight: '500' },
});
