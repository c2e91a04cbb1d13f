/*
 * Shows either a list of sections or a single section, as the query of the page's address asks.
 * The query is read once, while the module loads, into constants that the header and the body
 * share, and no React state is kept. A press on a row, on the back link or on the theme button
 * goes through `go`, which changes the query and so loads the page anew, and the constants are
 * worked out again. A section's code is imported only when that section is shown.
 */
import { registerRootComponent } from 'expo';
import { type ComponentType, lazy, Suspense } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { SafeAreaProvider } from 'react-native-safe-area-context';

import { Pressable } from '@/platform/screen/Pressable';
import { secureStore } from '@/platform/storage/secureStore';
import { AppBackground } from '@/ui/backdrop/AppBackground';
import { Icon, type IconName } from '@/ui/Icon';
import { PressScale } from '@/ui/lux';
import { APPEARANCE_KEY, C, SCHEME, T } from '@/ui/theme';

/**
 * `load` gives a module whose default export is a component, the shape that `lazy` expects. Each
 * section file therefore needs a default export.
 */
type Section = { title: string; icon: IconName; load: () => Promise<{ default: ComponentType }> };

/** One file a family of views. /catalogue?section=NAME shows it alone, ?appearance=light in the light colours. */
const SECTIONS: Record<string, Section> = {
  screen: { title: 'Экран целиком', icon: 'phone-portrait', load: () => import('./sections/screen') },
  views: { title: 'Строки, метки, кнопки', icon: 'list', load: () => import('./sections/views') },
  tokens: { title: 'Цвета и шрифты', icon: 'color-palette', load: () => import('./sections/tokens') },
  backdrop: { title: 'Фон, загрузка, отказ', icon: 'layers', load: () => import('./sections/backdrop') },
  lux: { title: 'Карточки и кнопки', icon: 'albums', load: () => import('./sections/lux') },
  media: { title: 'Фото и отклик', icon: 'images', load: () => import('./sections/media') },
  controls: { title: 'Удержание и сдвиг', icon: 'hand-left', load: () => import('./sections/controls') },
  sheets: { title: 'Листы и сообщения', icon: 'chatbox', load: () => import('./sections/sheets') },
  'drag-list': { title: 'Порядок строк', icon: 'reorder-three', load: () => import('./sections/drag-list') },
  pickers: { title: 'Дата и время', icon: 'calendar', load: () => import('./sections/pickers') },
  form: { title: 'Форма целиком', icon: 'create', load: () => import('./sections/form') },
  map: { title: 'Карта', icon: 'map', load: () => import('./sections/map') },
  camera: { title: 'Камера', icon: 'camera', load: () => import('./sections/camera') },
  people: { title: 'Люди и клубы', icon: 'people', load: () => import('./sections/people') },
  files: { title: 'Файлы и видео', icon: 'film', load: () => import('./sections/files') },
  uploads: { title: 'Отправка файлов', icon: 'cloud-upload', load: () => import('./sections/uploads') },
  'rider-card': { title: 'Карточка райдера', icon: 'id-card', load: () => import('./sections/rider-card') },
  ride: { title: 'Экран поездки', icon: 'speedometer', load: () => import('./sections/ride') },
};

const asked = new URLSearchParams(location.search);
const name = asked.get('section') ?? '';
/**
 * Only the table's own keys count: with a plain lookup `?section=toString` would find a function
 * inherited from Object. An unknown name gives null, and the list is shown.
 */
const section = Object.hasOwn(SECTIONS, name) ? SECTIONS[name]! : null;
/**
 * Made once, outside any component: a `lazy` call during a render would give a new component type
 * each time, and the section would lose its state.
 */
const Views = section && lazy(section.load);
const appearance = asked.get('appearance');
// SCHEME is a constant of the loaded page, so another appearance needs a reload, and the reload
// waits for the write so as not to read the old value. When the two agree nothing is written and
// the page stays.
if (appearance && appearance !== SCHEME) {
  void secureStore.write(APPEARANCE_KEY, appearance).then(() => location.reload());
}

/**
 * Changes only the named parameters: a string sets one, null removes it. From
 * `?section=map&appearance=light`, `go({ section: null })` leads to `?appearance=light`, so the
 * chosen colours survive the way back to the list.
 */
const go = (changes: Record<string, string | null>) => {
  const next = new URLSearchParams(location.search);
  for (const [key, value] of Object.entries(changes)) {
    if (value === null) next.delete(key);
    else next.set(key, value);
  }
  // Assigning the query makes the browser navigate: state inside a section is lost, and the
  // browser's back button returns to the former view.
  location.search = next.toString();
};

/**
 * The back link exists only inside a section; on the list the title falls back to the name of the
 * catalogue. The theme button names and pictures the appearance it leads to, not the present one.
 */
const Header = () => (
  <View style={styles.header}>
    {section ? (
      <Pressable role="link" aria-label="Каталог" hitSlop={12} onPress={() => go({ section: null })}>
        <Icon name="chevron-back" size={22} color={C.mu} />
      </Pressable>
    ) : null}
    <Text role="heading" numberOfLines={1} style={styles.title}>
      {section?.title ?? 'Каталог'}
    </Text>
    <Pressable
      role="button"
      aria-label={SCHEME === 'dark' ? 'Светлая тема' : 'Тёмная тема'}
      hitSlop={12}
      onPress={() => go({ appearance: SCHEME === 'dark' ? 'light' : 'dark' })}
    >
      <Icon name={SCHEME === 'dark' ? 'sunny-outline' : 'moon-outline'} size={20} color={C.mu} />
    </Pressable>
  </View>
);

/**
 * Rows keep the order in which SECTIONS is written. The key shown at the end of a row is the very
 * value that `?section=` takes.
 */
const Contents = () => (
  <ScrollView contentContainerStyle={styles.contents}>
    {Object.entries(SECTIONS).map(([key, { title, icon }]) => (
      <PressScale key={key} role="link" aria-label={title} onPress={() => go({ section: key })}>
        <View style={styles.row}>
          <View style={styles.tile}>
            <Icon name={icon} size={18} color={C.accTxt} />
          </View>
          <Text style={styles.rowTitle}>{title}</Text>
          <Text testID="section" style={styles.key}>
            {key}
          </Text>
        </View>
      </PressScale>
    ))}
  </ScrollView>
);

/**
 * The element marked `views` lies inside Suspense, so it appears only when the section's code has
 * arrived; until then there is just the header. A section gets no AppBackground from here, and the
 * one on backdrops brings its own.
 */
const Catalogue = () => (
  <GestureHandlerRootView style={styles.page}>
    <SafeAreaProvider>
      {section ? null : <AppBackground />}
      <Header />
      {Views ? (
        <Suspense fallback={null}>
          <View testID="views" style={styles.page}>
            <Views />
          </View>
        </Suspense>
      ) : (
        <Contents />
      )}
    </SafeAreaProvider>
  </GestureHandlerRootView>
);

/**
 * `page` serves both the root and the box around a section. The tile's colour is made by adding
 * two hex digits of opacity to `C.acc`, 1a being 26 of 255 or about a tenth, which works only
 * while that colour is written as six hex digits.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: C.bg },
  header: { flexDirection: 'row', alignItems: 'center', gap: 10, height: 48, paddingHorizontal: T.space.lg },
  title: { ...T.text.h1, flex: 1, color: C.text },
  contents: { padding: T.space.lg, paddingTop: T.space.sm, gap: T.space.sm },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.space.md,
    padding: 7,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg2,
  },
  tile: {
    width: 34,
    height: 34,
    borderRadius: T.radius.sm,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: C.acc + '1a',
  },
  rowTitle: { ...T.text.h2, flex: 1, color: C.text },
  key: { ...T.text.caption, color: C.mu2 },
});

// Runs as the module loads, after all the constants above are set.
registerRootComponent(Catalogue);
