/*
 * Draws the labels of a post: its caption, the advertisement mark, who can see it, and the ways on
 * to a full video, a news item or an event. The blocks do not depend on each other, and a block is
 * left out when its field is empty. Presses leave by three routes: the ad opens a sheet, the
 * outside link goes to `openExternalVideo` together with its kind, and news and events go through
 * the router. No state is kept here, so what is drawn follows the post handed in.
 */
import { router } from 'expo-router';
import { type ReactNode } from 'react';
import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { Pressable } from '@/platform/screen/Pressable';
import { Button } from '@/ui/controls/Button';
import { Icon, type IconName } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { openAdSheet } from '../ads';
import { ExternalMark } from '../externalVideo/ExternalMark';
import { serviceOf } from '../externalVideo/links';
import { openExternalVideo } from '../externalVideo/openExternalVideo';
import { type Post } from '../records';

/** The caption, whom the post is for, and where it leads. */
export function PostLabels({ post }: { post: Post }) {
  // Nearly every field of a post may be null or missing. The tests below go by truthiness, so an
  // empty string hides its block just as null does. An audience of "ALL", or none at all, gets no
  // line.
  const { caption, ad, visibility, externalUrl, newsId, event } = post;
  return (
    <Column gap={10} style={styles.column}>
      {caption ? <Txt selectable>{caption}</Txt> : null}
      {ad ? (
        <Pressable
          role="button"
          aria-label="Реклама — подробнее о рекламодателе"
          hitSlop={12}
          onPress={() => openAdSheet(ad)}
        >
          <Line icon="megaphone-outline" text={`Реклама · ${ad.advertiser || 'подробнее'}`}>
            <Icon name="chevron-forward" size={13} color={C.mu2} />
          </Line>
        </Pressable>
      ) : null}
      {visibility === 'FRIENDS' ? <Line icon="people" text="Видно только друзьям" /> : null}
      {visibility === 'CLUB' ? (
        <Line icon="shield-checkmark" text={`Видно участникам: ${post.clubName || 'клуб'}`} />
      ) : null}
      {externalUrl ? <FullVideo url={externalUrl} kind={post.externalKind} /> : null}
      {newsId ? (
        <Button
          label="Читать полностью"
          spoken="Читать новость полностью"
          icon="chevron-forward"
          iconLast
          onPress={() => router.navigate(apiPath`/news/${newsId}`)}
        />
      ) : null}
      {event ? (
        <Pressable
          role="link"
          onPress={() => router.navigate(apiPath`/event/${event.id}`)}
          style={styles.link}
        >
          <Icon name="flag" size={17} color={C.acc} />
          <Txt weight="700" lines={1} grow>
            {event.title}
          </Txt>
          <Icon name="chevron-forward" size={16} color={C.mu2} />
        </Pressable>
      ) : null}
    </Column>
  );
}

/**
 * `children` come after the text: the ad puts a chevron there, the audience lines put nothing. The
 * row handles no press of its own, so the ad wraps it in a Pressable.
 */
const Line = ({ icon, text, children }: { icon: IconName; text: string; children?: ReactNode }) => (
  <Row gap={6}>
    <Icon name={icon} size={14} color={C.mu2} />
    <Txt kind="caption" color={C.mu2}>
      {text}
    </Txt>
    {children}
  </Row>
);

/**
 * `kind` chooses both the mark and the name of the service; with no known service the name falls
 * back to general words. The notice about rights stands outside the Pressable, so a tap on it does
 * not open the video.
 */
const FullVideo = ({ url, kind }: { url: string; kind?: string | null }) => (
  <Column gap={6}>
    <Pressable role="link" onPress={() => openExternalVideo(url, kind)} style={styles.link}>
      <ExternalMark kind={kind} size={26} />
      <Column gap={0} style={styles.grow}>
        <Txt weight="700">Полное видео</Txt>
        <Txt kind="caption" color={C.mu2}>
          {serviceOf(kind)?.label ?? 'Внешний сервис'}
        </Txt>
      </Column>
      <Icon name="open-outline" size={17} color={C.mu2} />
    </Pressable>
    <Txt kind="micro" weight="500" color={C.mu2}>
      Видео размещено на стороннем сервисе — приложение не хранит этот контент. Права на видео принадлежат
      правообладателям; ответственность за содержание несёт автор публикации.
    </Txt>
  </Column>
);

/**
 * `link` is shared by the full video and the event, so a change shows in both.
 */
const styles = StyleSheet.create({
  column: { paddingHorizontal: 16 },
  grow: { flex: 1 },
  link: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 48,
    paddingHorizontal: 12,
    paddingVertical: 8,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd2,
    backgroundColor: C.bg2,
  },
});
