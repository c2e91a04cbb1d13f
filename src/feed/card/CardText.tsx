/*
 * Shows the caption, a preview of the comments and a prompt to add one. Whether the caption is
 * folded is worked out on each render from its length and the remembered post id. The preview and
 * the prompt both call `onComments`, so this component holds no comment state.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { listOf } from '@/core/api/record';
import { Pressable } from '@/platform/screen/Pressable';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type Post } from '../records';

/**
 * Serves both as the line limit of a folded caption and as the number of line breaks' worth of
 * text that counts as long. Four short lines are cut to three, while three lines of 140 characters
 * in total are left whole.
 */
const LINES = 3;
const SURELY_LONG = 140;

/** Only what «ещё» can bring back is cut off: a short list of many lines too, but no short text in large letters. */
const isLong = (caption: string) => caption.length > SURELY_LONG || caption.split('\n').length > LINES;

/** The caption and the latest comments, under the buttons. */
export function CardText({ post, onComments }: { post: Post; onComments: () => void }) {
  // An id instead of a flag: when the card is handed another post, the ids differ and its caption
  // starts folded, with nothing to reset.
  const [expandedId, expand] = useState<string | null>(null);
  const isCut = isLong(post.caption ?? '') && expandedId !== post.id;
  const preview = listOf(post.commentsPreview);
  // The count and the preview may disagree. With a count of 5 and two previews the line for all
  // comments appears; with 2 and two it doesn't. If the count is missing but previews came, the
  // spoken label falls back to the number of previews.
  const count = post.comments ?? 0;
  return (
    <View style={styles.column}>
      {post.caption ? (
        <Txt lines={isCut ? LINES : undefined}>
          <Text style={styles.name}>{post.userName || 'Райдер'}</Text> {post.caption}
        </Txt>
      ) : null}
      {isCut ? (
        <Pressable
          role="button"
          hitSlop={{ top: 20, left: 16, right: 40 }}
          onPress={() => expand(post.id)}
          style={styles.more}
        >
          <Txt weight="700" color={C.mu}>
            ещё
          </Txt>
        </Pressable>
      ) : null}
      {preview.length > 0 || count > 0 ? (
        <Pressable
          role="button"
          aria-label={preview.length > 0 ? `Комментарии: ${count || preview.length}` : undefined}
          onPress={onComments}
          style={styles.preview}
        >
          {count > preview.length ? (
            <Txt kind="bodySm" color={C.mu}>
              Все комментарии ({count})
            </Txt>
          ) : null}
          {preview.map(({ id, userName, text }) => (
            <Txt key={id} kind="bodySm" lines={2}>
              <Text style={styles.name}>{userName || 'Райдер'}</Text> {text}
            </Txt>
          ))}
        </Pressable>
      ) : null}
      <Pressable role="button" aria-label="Добавить комментарий" onPress={onComments} style={styles.add}>
        <Txt kind="bodySm" color={C.mu2}>
          Добавить комментарий…
        </Txt>
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  column: { paddingHorizontal: 16 },
  name: { fontWeight: '800' },
  more: { alignSelf: 'flex-start' },
  preview: { gap: 3, paddingTop: 8 },
  add: { minHeight: 38, justifyContent: 'center' },
});
