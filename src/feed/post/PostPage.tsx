/*
 * Lays out one post with its comments: a single scrolling list has the post as its header and the
 * comments as its rows, and the field for a new comment sits in a bar below. The post and the
 * thread belong to the caller. A like goes back through `update`, while the list and the field
 * work on the same `thread`. A ref to the list lets the page scroll once a comment has been sent.
 */
import { type LegendListRef } from '@legendapp/list/react-native';
import { router } from 'expo-router';
import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { listOf } from '@/core/api/record';
import { dotted } from '@/core/text/names';
import { openPassport } from '@/people/openPassport';
import { scrollToNewest } from '@/platform/screen/listScrolling';
import { MaybeButton } from '@/ui/controls/MaybeButton';
import { Icon } from '@/ui/Icon';
import { KeyboardSafeBar } from '@/ui/keyboard';
import { Column, Row, SectionTitle } from '@/ui/layout';
import { ScreenList } from '@/ui/screen';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { postAge } from '../age';
import { CommentField } from '../comments/CommentField';
import { useCommentList } from '../comments/Comments';
import { type CommentThreadState } from '../comments/useCommentThread';
import { toggleLike } from '../likes';
import { PostAvatar } from '../PostAvatar';
import { PostButtons } from '../PostButtons';
import { passportOf, sharePost } from '../postMenu';
import { type Post, type PostComment } from '../records';
import { PostLabels } from './PostLabels';
import { PostSlides } from './PostSlides';

/** The new row has its height by then. */
const SCROLL_MS = 60;

type PostPageProps = {
  post: Post;
  /**
   * Takes a function of the current post, not a finished post, so a change that arrives late is
   * laid over what the post has become by then.
   */
  update: (change: (now: Post) => Post) => void;
  /**
   * Feeds the rows, the number in the heading and the field. They must share one thread, or a
   * comment just sent would be missing from the list.
   */
  thread: CommentThreadState;
};

export function PostPage({ post, update, thread }: PostPageProps) {
  const page = useRef<LegendListRef>(null);
  // The result is a set of list props, spread into ScreenList below; the header is given after the
  // spread and so wins over one in it. `NO_COMMENTS` and `openAuthor` are declared further down,
  // which works because this body runs only after the module has loaded.
  const comments = useCommentList(thread, { empty: NO_COMMENTS, onAuthor: openAuthor });
  const like = () => void toggleLike(apiPath`/posts/${post.id}/like`, post, update);
  const onSent = (isRoot: boolean) => {
    // A reply leaves the list where the rider is reading; only a comment on the post itself
    // scrolls. The ref is read when the timer fires, not when it is set.
    if (isRoot) setTimeout(() => void scrollToNewest(page.current), SCROLL_MS);
  };
  // The header's comment button and the field are far apart in the tree, so the button reaches the
  // field through `thread.inputRef`. The heading counts the comments held by the thread, not the
  // post's own `comments` number.
  return (
    <>
      <ScreenList
        listRef={page}
        gap={0}
        style={styles.list}
        contentContainerStyle={styles.page}
        {...comments}
        ListHeaderComponent={
          <>
            <Author post={post} />
            <PostSlides media={listOf(post.media)} />
            <PostButtons
              post={post}
              commentsLabel="Написать комментарий"
              onLike={like}
              onComments={() => thread.inputRef.current?.focus()}
              onShare={() => sharePost(post, 'Пост райдера')}
            >
              <Views post={post} />
            </PostButtons>
            <PostLabels post={post} />
            <View style={styles.heading}>
              <SectionTitle>{dotted('Комментарии', thread.comments.length)}</SectionTitle>
            </View>
          </>
        }
      />
      <KeyboardSafeBar style={styles.bar}>
        <CommentField thread={thread} placeholder="Написать комментарий…" onSent={onSent} />
      </KeyboardSafeBar>
    </>
  );
}

/**
 * For an official post `onPress` is false, so the row has no handler and leads nowhere. Any other
 * author leads to a passport, and `passportOf` sends riders to their own page from their own post.
 */
const Author = ({ post }: { post: Post }) => (
  <MaybeButton onPress={!post.isOfficial && (() => router.navigate(passportOf(post)))} style={styles.author}>
    <PostAvatar post={post} size={38} badge={16} />
    <Column gap={0} style={styles.names}>
      <Row gap={4}>
        <Txt kind="h2" weight="800" lines={1}>
          {post.userName || 'Райдер'}
        </Txt>
        {post.isOfficial ? <Icon name="checkmark-circle" size={15} color="#3b82f6" /> : null}
      </Row>
      <Txt kind="caption" color={C.mu2} lines={1}>
        {dotted(postAge(post.createdAt), post.placeName)}
      </Txt>
    </Column>
  </MaybeButton>
);

function Views({ post: { views, uniqueViews } }: { post: Post }) {
  // Compares with null, not by truthiness, so a post with 0 views still shows its zero.
  if (views == null) return null;
  // Serves twice: as the end of the spoken label and as the switch for the second icon. With 12
  // views and 0 unique ones the text is not empty, so both numbers are drawn and read out.
  const unique = uniqueViews == null ? '' : `, уникальных зрителей: ${uniqueViews}`;
  // `accessible` makes the row one element, so a screen reader says the label instead of two bare
  // numbers.
  return (
    <Row accessible role="note" aria-label={`Просмотров: ${views}${unique}`} gap={4} style={styles.views}>
      <Icon name="eye-outline" size={16} color={C.mu2} />
      <Txt kind="caption" color={C.mu2}>
        {views}
      </Txt>
      {unique ? (
        <>
          <Icon name="person-outline" size={13} color={C.mu2} style={styles.unique} />
          <Txt kind="caption" color={C.mu2}>
            {uniqueViews}
          </Txt>
        </>
      ) : null}
    </Row>
  );
}

const openAuthor = ({ userId }: PostComment) => openPassport(userId);

const NO_COMMENTS = (
  <Txt kind="bodySm" color={C.mu2} style={{ paddingHorizontal: 16, paddingTop: 6 }}>
    Комментариев пока нет. Спросите автора о трассе или технике.
  </Txt>
);

/**
 * `flexGrow` lets a page with few comments still fill the height of the list.
 */
const styles = StyleSheet.create({
  // The comments hide their swipe actions with this colour.
  list: { flex: 1, backgroundColor: C.bg },
  // The bar makes the room for the keyboard.
  page: { flexGrow: 1, paddingTop: 6, paddingBottom: 16 },
  author: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    paddingTop: 4,
    paddingBottom: 12,
  },
  names: { flex: 1 },
  views: { marginLeft: 'auto', paddingRight: 12 },
  unique: { marginLeft: 8 },
  heading: { paddingHorizontal: 14, paddingTop: 8, paddingBottom: 4 },
  bar: { paddingTop: 8, borderTopWidth: 1, borderTopColor: C.brd, backgroundColor: C.bg2 },
});
