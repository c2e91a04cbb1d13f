/*
 * Loads a news item by the id in the route and shows it with its comments and an input bar. The
 * item and the comments are loaded separately, and the comments hook is the single source for the
 * list, the placeholder and the bar, so a comment typed below and the list above share one state.
 */
import { useLocalSearchParams } from 'expo-router';
import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { useApi } from '@/core/load/useApi';
import { AppTextInput } from '@/ui/AppTextInput';
import { KeyboardSafeBar } from '@/ui/keyboard';
import { LoadFailed } from '@/ui/LoadFailed';
import { Screen, ScreenScroll } from '@/ui/screen';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { fieldLook, SendButton } from '../comments/CommentField';
import { CommentsFailed } from '../comments/Comments';
import { sendLike, withLike } from '../likes';
import { type NewsItem } from '../records';
import { NewsArticle } from './NewsArticle';
import { type NewsComments, useNewsComments } from './useNewsComments';

/**
 * The id is also the key: another id mounts OneItem anew, so the text being typed and the loaded
 * item do not carry over.
 */
export function NewsDetail() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return (
    <Screen title="Новость">
      <OneItem key={id} id={id} />
    </Screen>
  );
}

function OneItem({ id }: { id: string }) {
  const path = apiPath`/news/${id}`;
  const query = useApi<{ news?: NewsItem | null }>(path, { onFocus: false });
  const comments = useNewsComments(id);
  const news = query.data?.news;

  // Covers a failed request as well as a reply without an item. Once an item is held this branch
  // is skipped, whatever the query says about loading or errors.
  if (!news) {
    if (query.loading) return <Spinner size="large" style={styles.waiting} />;
    // The comments were requested together with the item, so they may have failed with it; both
    // are read again.
    const retry = () => void Promise.all([query.reload(), comments.reload()]);
    return (
      <LoadFailed
        title={(query.error as Error | null)?.message || 'Не удалось загрузить'}
        sub={null}
        onRetry={retry}
      />
    );
  }

  const toggleLike = () => {
    // Shown before the server answers. Both lines read the item of this render, so the request
    // carries the same value as the screen even though the data has just been replaced.
    query.setData({ news: withLike(news, !news.liked) });
    void sendLike(`${path}/like`, !news.liked); // the heart stays as the rider has set it
  };
  return (
    <>
      <ScreenScroll gap={14} contentContainerStyle={styles.page}>
        <NewsArticle
          news={news}
          comments={comments.comments}
          noComments={<NoComments {...comments} />}
          onLike={toggleLike}
          onCommentMenu={comments.commentMenu}
        />
      </ScreenScroll>
      <InputBar {...comments} />
    </>
  );
}

/**
 * The order matters: loading is checked before failure, and the invitation to write comes last, so
 * it is not shown while it is still unknown whether there are comments.
 */
const NoComments = ({ loading, failed, reload }: NewsComments) =>
  loading ? (
    <Spinner />
  ) : failed ? (
    <CommentsFailed onRetry={() => void reload()} />
  ) : (
    <Txt kind="bodySm" color={C.mu2}>
      Комментариев пока нет. Напишите первым, что думаете о новости.
    </Txt>
  );

/**
 * The keyboard's send key and the button lead to the same send.
 */
const InputBar = ({ text, setText, sending, send }: NewsComments) => (
  <KeyboardSafeBar minPad={10} style={styles.bar}>
    <AppTextInput
      aria-label="Комментарий"
      placeholder="Комментарий…"
      placeholderTextColor={C.mu2}
      value={text}
      onChangeText={setText}
      returnKeyType="send"
      onSubmitEditing={send}
      style={fieldLook}
    />
    <SendButton ready busy={sending} onPress={() => void send()} />
  </KeyboardSafeBar>
);

const styles = StyleSheet.create({
  waiting: { flex: 1 },
  page: { paddingBottom: 16 }, // the bar makes the room for the keyboard
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 12,
    paddingTop: 10,
    borderTopWidth: 1,
    borderTopColor: C.brd,
    backgroundColor: C.bg2,
  },
});
