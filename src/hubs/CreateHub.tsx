/*
 * Hosts the composers for a story, a post and an event behind one row of tabs. The route may name
 * the first tab; after that, local state decides which pane is mounted. The mounted pane sits
 * inside Drafts, and the losses gathered through useDrafts are what the close button's handler is
 * built from.
 */
import { useLocalSearchParams } from 'expo-router';
import { type ComponentType, useState } from 'react';
import { StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useGoBack } from '@/core/links/goBack';
import { EventTypeChooser } from '@/organizer/create/chooser/EventTypeChooser';
import { Pressable } from '@/platform/screen/Pressable';
import { PostComposer } from '@/publish/post/PostComposer';
import { StoryComposer } from '@/publish/story/StoryComposer';
import { IconButton } from '@/ui/controls/IconButton';
import { Drafts, useDrafts, useLeaveForm } from '@/ui/form';
import { Row } from '@/ui/layout';
import { Screen } from '@/ui/screen';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

type Params = Record<string, string | string[]>;
/**
 * Each Pane is rendered with the route's params, though the story and event entries ignore them.
 */
type Tab = { key: string; label: string; Pane: ComponentType<{ params: Params }> };

/**
 * The wrapper components are created once, at module level. Created during a render they would be
 * new component types each time, and React would remount the pane and drop what was typed.
 */
const TABS: readonly Tab[] = [
  { key: 'story', label: 'История', Pane: () => <StoryComposer /> },
  { key: 'post', label: 'Публикация', Pane: PostComposer },
  { key: 'outing', label: 'Событие', Pane: () => <EventTypeChooser /> },
];

/**
 * Returns the very object held in TABS, which is why the tabs can be compared with === below. An
 * unknown key, a missing one or an array from the route gives undefined.
 */
const tabOf = (key: unknown) => TABS.find((tab) => tab.key === key);

/** Where anything new begins. A pane lives only while its tab is chosen. */
export function CreateHub() {
  const params = useLocalSearchParams<Params>();
  // The route's tab counts only at mounting: a later change of the parameter does not move the
  // choice. Without a match, as with tab=abc, the post tab opens.
  const [chosen, setChosen] = useState(tabOf(params.tab) ?? tabOf('post')!);
  const { top } = useSafeAreaInsets();
  const [drafts, losses] = useDrafts();
  // The first argument is true as soon as one loss is listed, and the texts are joined into a
  // single message. With an empty list it is false and the message is empty.
  const close = useLeaveForm(losses.length > 0, useGoBack(), losses.join(' '));
  return (
    <Screen bare>
      <Row style={[styles.header, { marginTop: top }]}>
        <IconButton icon="close" label="Закрыть" onPress={close} />
        <Txt role="heading" kind="title" center grow style={styles.title}>
          Создать
        </Txt>
      </Row>
      <Row role="tablist" style={styles.header}>
        {TABS.map((tab) => (
          <Pressable
            key={tab.key}
            role="tab"
            aria-selected={tab === chosen}
            onPress={() => setChosen(tab)}
            style={[styles.tab, tab === chosen && styles.chosen]}
          >
            <Txt
              kind="bodySm"
              weight="800"
              maxFontSizeMultiplier={1.15}
              color={tab === chosen ? '#1a0a04' : C.mu}
            >
              {tab.label}
            </Txt>
          </Pressable>
        ))}
      </Row>
      <Drafts value={drafts}>
        <chosen.Pane key={chosen.key} params={params} />
      </Drafts>
    </Screen>
  );
}

const styles = StyleSheet.create({
  header: { paddingHorizontal: 16, paddingVertical: 6 },
  title: { marginRight: 52 }, // as much as the button takes, so that it stands in the middle
  tab: {
    flex: 1,
    minHeight: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: C.brd,
    borderRadius: 12,
    backgroundColor: C.bg2,
  },
  chosen: { borderColor: C.acc, backgroundColor: C.acc },
});
