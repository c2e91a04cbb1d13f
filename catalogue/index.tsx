import { registerRootComponent } from 'expo';
import { type ComponentType, lazy, Suspense } from 'react';
import { Pressable, ScrollView, Text, View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { SafeAreaProvider } from 'react-native-safe-area-context';

import { secureStore } from '@/platform/secureStore';
import { APPEARANCE_KEY, C, SCHEME, T } from '@/ui/theme';

/** One file a family of views. /catalogue?section=NAME shows it alone, ?appearance=light in the light colours. */
const SECTIONS: Record<string, () => Promise<{ default: ComponentType }>> = {
  tokens: () => import('./sections/tokens'),
  backdrop: () => import('./sections/backdrop'),
  lux: () => import('./sections/lux'),
  media: () => import('./sections/media'),
  controls: () => import('./sections/controls'),
  sheets: () => import('./sections/sheets'),
  'drag-list': () => import('./sections/drag-list'),
  pickers: () => import('./sections/pickers'),
  form: () => import('./sections/form'),
  map: () => import('./sections/map'),
  camera: () => import('./sections/camera'),
  uploads: () => import('./sections/uploads'),
  ride: () => import('./sections/ride'),
};

const asked = new URLSearchParams(location.search);
const section = asked.get('section');
const appearance = asked.get('appearance');
if (appearance && appearance !== SCHEME) {
  void secureStore.write(APPEARANCE_KEY, appearance).then(() => location.reload());
}

const go = (changes: Record<string, string | null>) => {
  const next = new URLSearchParams(location.search);
  for (const [name, value] of Object.entries(changes)) {
    if (value === null) next.delete(name);
    else next.set(name, value);
  }
  location.search = next.toString();
};

const Section = section && Object.hasOwn(SECTIONS, section) ? lazy(SECTIONS[section]!) : null;

function Catalogue() {
  const link = { ...T.text.h2, color: C.accTxt, padding: T.space.md };
  return (
    <GestureHandlerRootView style={{ flex: 1, backgroundColor: C.bg }}>
      <SafeAreaProvider>
        <View style={{ flexDirection: 'row' }}>
          {section ? (
            <Pressable accessibilityRole="link" onPress={() => go({ section: null })}>
              <Text style={link}>Все виды</Text>
            </Pressable>
          ) : null}
          <Pressable
            accessibilityRole="button"
            onPress={() => go({ appearance: SCHEME === 'dark' ? 'light' : 'dark' })}
          >
            <Text style={link}>{SCHEME === 'dark' ? 'Светлая тема' : 'Тёмная тема'}</Text>
          </Pressable>
        </View>
        {Section ? (
          <Suspense fallback={null}>
            <Section />
          </Suspense>
        ) : (
          <ScrollView>
            {Object.keys(SECTIONS).map((name) => (
              <Pressable key={name} accessibilityRole="link" onPress={() => go({ section: name })}>
                <Text style={link}>{name}</Text>
              </Pressable>
            ))}
          </ScrollView>
        )}
      </SafeAreaProvider>
    </GestureHandlerRootView>
  );
}

registerRootComponent(Catalogue);
