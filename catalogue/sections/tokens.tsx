import { ScrollView, Text, View } from 'react-native';

import { C, T } from '@/ui/theme';

const { num, ...styles } = T.text;

export default function Tokens() {
  return (
    <ScrollView contentContainerStyle={{ padding: T.space.lg, gap: T.space.md }}>
      {Object.entries(styles).map(([name, style]) => (
        <Text key={name} style={[style, num, { color: C.text }]}>
          {name}: 128,4 км по лесу
        </Text>
      ))}
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: T.space.sm }}>
        {Object.entries(C).map(([name, color]) => (
          <View key={name} style={{ width: 76 }}>
            <View
              style={{
                height: 44,
                borderRadius: T.radius.sm,
                backgroundColor: color,
                borderWidth: 1,
                borderColor: C.brd2,
              }}
            />
            <Text style={[T.text.micro, { color: C.mu }]}>{name}</Text>
          </View>
        ))}
      </View>
    </ScrollView>
  );
}
