import { Text, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { C, T } from '@/ui/theme';

/** Stands in a screen's place, and leads home. */
export function DeadEnd({ title, text, onHome }: { title: string; text: string; onHome: () => void }) {
  return (
    <View
      style={{
        flex: 1,
        alignItems: 'center',
        justifyContent: 'center',
        gap: T.space.md,
        padding: T.space.xxl,
        backgroundColor: C.bg,
      }}
    >
      <Text accessibilityRole="header" style={[T.text.title, { color: C.text }]}>
        {title}
      </Text>
      <Text style={[T.text.body, { color: C.mu, textAlign: 'center' }]}>{text}</Text>
      <Pressable
        accessibilityRole="button"
        onPress={onHome}
        style={{
          minHeight: 48,
          justifyContent: 'center',
          marginTop: T.space.md,
          paddingHorizontal: T.space.xxl,
          borderRadius: T.radius.pill,
          backgroundColor: C.acc,
        }}
      >
        <Text style={[T.text.h2, { color: C.onAcc }]}>На главную</Text>
      </Pressable>
    </View>
  );
}
