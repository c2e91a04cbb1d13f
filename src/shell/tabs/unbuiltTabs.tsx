import { Text, View } from 'react-native';

import { C, T } from '@/ui/theme';

// Tabs whose screens are still to come show their name and nothing that pretends.
const named = (name: string) =>
  function UnbuiltTab() {
    return (
      <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: C.bg }}>
        <Text accessibilityRole="header" style={[T.text.title, { color: C.mu }]}>
          {name}
        </Text>
      </View>
    );
  };

export const ActivityTab = named('Активность');
