import { Text, View } from 'react-native';

import { goToTab } from '@/core/links/goBack';
import { Pressable } from '@/platform/screen/Pressable';
import { C, T } from '@/ui/theme';

export function NotFoundScreen() {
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
        Такого экрана нет
      </Text>
      <Text style={[T.text.body, { color: C.mu, textAlign: 'center' }]}>
        Ссылка устарела или набрана с ошибкой.
      </Text>
      <Pressable
        accessibilityRole="button"
        onPress={() => goToTab()}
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
