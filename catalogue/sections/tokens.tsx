/*
 * Draws the theme's text styles, colours and corner radii as labelled samples. Each group walks
 * the entries of its theme object, so a token added there turns up here under its key with no
 * edit.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';

import { C, T } from '@/ui/theme';

import { Show } from '../Show';

/**
 * `num` is kept out of the samples because it is laid over each of them, after the style itself,
 * so its settings win.
 */
const { num, ...texts } = T.text;

export default function Tokens() {
  return (
    <ScrollView contentContainerStyle={{ padding: T.space.lg, gap: T.space.xl }}>
      <Show name="T.text">
        {Object.entries(texts).map(([name, style]) => (
          <Text key={name} style={[style, num, { color: C.text }]}>
            {name}: 128,4 км по лесу
          </Text>
        ))}
      </Show>
      <Show name="C" style={styles.wrap}>
        {Object.entries(C).map(([name, color]) => (
          <View key={name} style={styles.color}>
            <View style={[styles.patch, { backgroundColor: color }]} />
            <Text style={[T.text.micro, { color: C.mu }]}>{name}</Text>
          </View>
        ))}
      </Show>
      <Show name="T.radius" style={styles.wrap}>
        {Object.entries(T.radius).map(([name, borderRadius]) => (
          <View key={name} style={styles.color}>
            <View style={[styles.patch, { borderRadius, backgroundColor: C.bg2 }]} />
            <Text style={[T.text.micro, { color: C.mu }]}>{name}</Text>
          </View>
        ))}
      </Show>
    </ScrollView>
  );
}

/**
 * The radius samples put their own borderRadius after `patch`, which overrides the one here; the
 * colour samples keep it.
 */
const styles = StyleSheet.create({
  wrap: { flexDirection: 'row', flexWrap: 'wrap' },
  color: { width: 64, gap: 3 },
  patch: { height: 44, borderRadius: T.radius.sm, borderWidth: 1, borderColor: C.brd2 },
});
