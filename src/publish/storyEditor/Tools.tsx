import { StyleSheet } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Icon, type IconName } from '@/ui/Icon';
import { C_DARK } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

export type Tool = 'stickers' | 'draw' | null;

type ToolsProps = {
  tool: Tool;
  onTool: (tool: Tool) => void;
  onText: () => void;
  canUndo: boolean;
  onUndo: () => void;
};

export function Tools({ tool, onTool, onText, canUndo, onUndo }: ToolsProps) {
  const toggle = (own: Tool) => ({ active: tool === own, onPress: () => onTool(tool === own ? null : own) });
  return (
    <>
      <ToolButton label="Текст" onPress={onText} />
      <ToolButton label="Стикеры" icon="happy-outline" {...toggle('stickers')} />
      <ToolButton label="Рисование" icon="brush" {...toggle('draw')} />
      {tool === 'draw' ? (
        <ToolButton label="Отменить линию" icon="arrow-undo" disabled={!canUndo} onPress={onUndo} />
      ) : null}
    </>
  );
}

type ToolButtonProps = {
  label: string;
  icon?: IconName;
  active?: boolean;
  disabled?: boolean;
  onPress: () => void;
};

const ToolButton = ({ label, icon, active, disabled, onPress }: ToolButtonProps) => (
  <Pressable
    role="button"
    aria-label={label}
    aria-selected={active}
    disabled={disabled}
    hitSlop={3}
    onPress={onPress}
    style={[styles.button, active && styles.active]}
  >
    {icon ? (
      <Icon name={icon} color={disabled ? C_DARK.mu2 : '#fff'} />
    ) : (
      <Txt kind="h1" color="#fff" allowFontScaling={false}>
        Aa
      </Txt>
    )}
  </Pressable>
);

const styles = StyleSheet.create({
  button: {
    width: 42,
    height: 42,
    borderRadius: 21,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(255,255,255,0.14)',
  },
  active: { backgroundColor: C_DARK.acc },
});
