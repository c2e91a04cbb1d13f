import { useRef, useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { fieldLook } from '@/feed/comments/CommentField';
import { CommentsFailed } from '@/feed/comments/Comments';
import { useComments } from '@/feed/comments/useComments';
import { PlainCommentRow } from '@/feed/news/NewsArticle';
import { type PlainComment } from '@/feed/records';
import { AppTextInput } from '@/ui/AppTextInput';
import { IconButton } from '@/ui/controls/IconButton';
import { Row } from '@/ui/layout';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { SheetHeading } from '@/ui/sheets/SheetHeading';
import { Spinner } from '@/ui/Spinner';
import { C_DARK, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

type StoryCommentsProps = { storyId: string; visible: boolean; onClose: () => void; onSent: () => void };

/** Dark in both appearances, as the story behind it. What is typed stays when it is closed. */
export function StoryComments({ storyId, visible, onClose, onSent }: StoryCommentsProps) {
  const { comments, loading, failed, ...thread } = useComments<PlainComment>(
    apiPath`/stories/${storyId}/comments`,
    { wanted: visible, onCount: onSent },
  );
  const list = useRef<ScrollView>(null);
  const [hasWritten, setWritten] = useState(false);
  function send() {
    setWritten(true);
    void thread.send();
  }
  return (
    <AppSheet
      visible={visible}
      onClose={onClose}
      contentPan={false}
      backgroundColor={C_DARK.bg2}
      handleColor={C_DARK.mu3}
    >
      <SheetHeading style={styles.title}>Комментарии</SheetHeading>
      <ScrollView
        ref={list}
        keyboardShouldPersistTaps="handled"
        onContentSizeChange={() => hasWritten && list.current?.scrollToEnd()}
        style={styles.list}
        contentContainerStyle={styles.rows}
      >
        {comments.map((comment) => (
          <PlainCommentRow key={comment.id} comment={comment} colors={C_DARK} />
        ))}
        {comments.length > 0 ? null : loading ? (
          <Spinner style={styles.empty} />
        ) : failed ? (
          <CommentsFailed color={C_DARK.mu} onRetry={() => void thread.reload()} />
        ) : (
          <Txt color={C_DARK.mu} center style={styles.empty}>
            Пока нет комментариев
          </Txt>
        )}
      </ScrollView>
      <Row style={styles.bar}>
        <AppTextInput
          aria-label="Комментарий"
          placeholder="Комментарий…"
          placeholderTextColor={C_DARK.mu2}
          value={thread.text}
          onChangeText={thread.setText}
          autoCapitalize="sentences"
          autoCorrect
          spellCheck
          returnKeyType="send"
          onSubmitEditing={send}
          style={[fieldLook, styles.field]}
        />
        <IconButton
          bare
          icon="send"
          label="Отправить"
          size={42}
          color={C_DARK.onAcc}
          busy={thread.sending}
          onPress={send}
          style={styles.send}
        />
      </Row>
    </AppSheet>
  );
}

const styles = StyleSheet.create({
  title: { ...T.text.h1, marginVertical: 8, textAlign: 'center', color: C_DARK.text },
  list: { flexGrow: 0, flexShrink: 1, maxHeight: 300 },
  rows: { gap: 6, paddingHorizontal: 16 },
  empty: { marginVertical: 24 },
  bar: { paddingHorizontal: 16, paddingTop: 12 },
  field: { borderColor: C_DARK.brd, backgroundColor: C_DARK.bg3, color: C_DARK.text },
  send: { borderRadius: 21, backgroundColor: C_DARK.acc },
});
