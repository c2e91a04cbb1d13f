/*
 * Lays out a whole news item: gallery, title with source and age, retelling, actions, comments. It
 * holds no data of its own beyond the gallery's current page; likes and comment menus go up
 * through callbacks, and the result comes back as new props. The blocks fade in one after another,
 * 70 ms apart. The comment row is exported and takes its colours as a prop, so it can be drawn on
 * another background.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Button } from '@/ui/controls/Button';
import { Icon } from '@/ui/Icon';
import { Column, Panel, Row, SectionTitle } from '@/ui/layout';
import { Avatar } from '@/ui/media/Avatar';
import { SmartImage } from '@/ui/media/SmartImage';
import { FadeInUp } from '@/ui/motion/FadeInUp';
import { openExternal } from '@/ui/openExternal';
import { Pill } from '@/ui/Pill';
import { C, HUE, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { newsAge } from '../age';
import { OverlayChip } from '../card/OverlayChip';
import { useBoxWidth } from '../mediaBox';
import { Dots, Pager } from '../Pager';
import { type NewsItem, type PlainComment } from '../records';
import { paragraphsOf, picturesOf } from './article';

/**
 * The article asks for nothing itself: the caller loads the item and its comments and handles each
 * press.
 */
type NewsArticleProps = {
  news: NewsItem;
  comments: PlainComment[];
  /** In their place, while there are none to show. */
  noComments: ReactNode;
  /**
   * Gets no argument; the caller works out the new state from the item it holds.
   */
  onLike: () => void;
  /**
   * Called on a long press, with the comment of the row that was held.
   */
  onCommentMenu: (comment: PlainComment) => void;
};

/**
 * Paragraphs are keyed by position, since two of them may have the same text. The comments keep
 * their ids as keys, so a row stays itself when one above it is removed.
 */
export function NewsArticle({ news, comments, noComments, onLike, onCommentMenu }: NewsArticleProps) {
  // An empty list leaves the gallery out altogether, so Gallery can count on at least one picture.
  const pictures = picturesOf(news);
  return (
    <>
      {pictures.length > 0 ? (
        <FadeInUp>
          <Gallery pictures={pictures} />
        </FadeInUp>
      ) : null}
      <FadeInUp delay={70} style={styles.block}>
        <Txt role="heading" kind="title">
          {news.title}
        </Txt>
        <Row wrap>
          {news.sourceName ? <Pill icon="newspaper-outline" label={news.sourceName} /> : null}
          {news.publishedAt ? <Pill icon="time-outline" label={newsAge(news.publishedAt)} /> : null}
        </Row>
      </FadeInUp>
      <FadeInUp delay={140}>
        <Panel gap={12}>
          {paragraphsOf(news).map((paragraph, i) => (
            <Txt key={i} selectable style={styles.paragraph}>
              {paragraph}
            </Txt>
          ))}
          <Txt kind="note">Пересказ OSTRA.VELUND по материалам источника</Txt>
        </Panel>
      </FadeInUp>
      <FadeInUp delay={210} style={styles.block}>
        <Actions news={news} comments={comments.length} onLike={onLike} />
        <Txt kind="note">
          Ссылка на источник может не открываться из России — весь материал уже в пересказе выше.
        </Txt>
      </FadeInUp>
      <FadeInUp delay={280} style={styles.block}>
        <SectionTitle>КОММЕНТАРИИ</SectionTitle>
        {comments.length === 0 ? noComments : null}
        {comments.map((comment) => (
          <PlainCommentRow key={comment.id} comment={comment} onLongPress={() => onCommentMenu(comment)} />
        ))}
      </FadeInUp>
    </>
  );
}

/**
 * The pager reports the page it has come to, and the dots follow that number. Both start from the
 * first picture.
 */
function Gallery({ pictures }: { pictures: string[] }) {
  const [shown, setShown] = useState(0);
  // The 32 is taken off before the height is worked out, so the proportion holds for the width
  // really drawn: a box of 392 gives 360 by 270.
  const width = useBoxWidth() - 32;
  // Pager, pictures and frame share this one size, which keeps a page exactly as wide as its
  // picture. The height is rounded to a whole number: a width of 361 gives 270.75, drawn as 271.
  const size = { width, height: Math.round((width * 3) / 4) };
  return (
    <View style={[styles.gallery, size]}>
      <Pager {...size} onPage={setShown}>
        {pictures.map((uri, i) => (
          <SmartImage key={i} uri={uri} style={size} />
        ))}
      </Pager>
      <Dots count={pictures.length} shown={shown} color={C.acc} />
      <OverlayChip text="изображение ИИ" style={styles.madeUp} />
    </View>
  );
}

/**
 * A like count of zero is hidden, while a comment count of zero is shown. The comment pill is no
 * button, so it is made accessible as one element with a spoken label. Without a source link,
 * pressing the last button does nothing.
 */
const Actions = ({ news, comments, onLike }: { news: NewsItem; comments: number; onLike: () => void }) => (
  <Row>
    <Pressable
      role="button"
      aria-label={news.liked ? 'Убрать лайк' : 'Лайк'}
      onPress={onLike}
      style={styles.pill}
    >
      <Icon name={news.liked ? 'heart' : 'heart-outline'} color={news.liked ? C.red : C.text} />
      {news.likes ? <Txt weight="700">{news.likes}</Txt> : null}
    </Pressable>
    <View accessible role="note" aria-label={`Комментарии: ${comments}`} style={styles.pill}>
      <Icon name="chatbubble-outline" size={18} color={C.mu} />
      <Txt weight="700" color={C.mu}>
        {comments}
      </Txt>
    </View>
    <Button
      look="tinted"
      color={HUE.blue}
      label="Источник"
      icon="open-outline"
      iconLast
      onPress={() => news.sourceUrl && openExternal(news.sourceUrl)}
      style={styles.source}
    />
  </Row>
);

/** A comment of a news item or a story. */
export const PlainCommentRow = ({
  comment,
  colors = C,
  onLongPress,
}: {
  /**
   * Name and motorcycle come from the comment itself; the line for the motorcycle is dropped when
   * there is none.
   */
  comment: PlainComment;
  /**
   * Just the two colours the row reads, so a caller need not supply a full palette.
   */
  colors?: Pick<typeof C, 'text' | 'mu2'>;
  /**
   * Fires after 350 ms. Left out, the row has nothing to do on a press.
   */
  onLongPress?: () => void;
}) => (
  <Pressable delayLongPress={350} onLongPress={onLongPress} style={styles.comment}>
    <Avatar uri={comment.avatarUrl} name={comment.user_name} size={34} />
    <Column grow gap={1}>
      <Txt kind="bodySm" weight="800" color={colors.text} lines={1}>
        {comment.user_name}
      </Txt>
      {comment.bike ? (
        <Txt kind="note" color={colors.mu2}>
          {comment.bike}
        </Txt>
      ) : null}
      <Txt color={colors.text}>{comment.text}</Txt>
    </Column>
  </Pressable>
);

/**
 * Hidden overflow cuts the pictures to the gallery's rounded corners. The chip over them ignores
 * touches, so a swipe that starts on it still reaches the pager. Text selection is off in comment
 * rows, where holding opens the menu, while the paragraphs above are selectable.
 */
const styles = StyleSheet.create({
  block: { gap: 10 },
  gallery: { alignSelf: 'center', borderRadius: T.radius.lg, overflow: 'hidden', backgroundColor: C.bg3 },
  madeUp: { position: 'absolute', top: 10, right: 10, pointerEvents: 'none' },
  paragraph: { fontSize: 15, lineHeight: 22 },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 48,
    paddingHorizontal: 14,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg2,
  },
  source: { marginLeft: 'auto' },
  comment: { flexDirection: 'row', gap: 10, paddingVertical: 3, userSelect: 'none' },
});
