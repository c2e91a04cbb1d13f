/*
 * Builds what surrounds the posts: comments, follows, ambassadors, and news and stories with
 * comments of their own. Comments point to their post, news item or story by id, and each list
 * numbers its rows separately. Likes are stored as lists of accounts. Dates count back from the
 * moment `newFeed` is called.
 */
import { type NewsItem } from '@/feed/records';

import { riders } from './accounts';
import { photo } from './media';
import { POST } from './posts';
import { minutesAgo } from './time';

type Written = { id: string; ownerId: number; text: string; createdAt: string };
export type CommentRow = Written & { postId: string; parentId: string | null; likedBy: number[] };
export type NewsCommentRow = Written & { newsId: string };
export type StoryCommentRow = Written & { storyId: string };
/**
 * Leaves out what can be worked out from stored rows: `likedBy` gives both the number of likes and
 * whether a given account is among them.
 */
export type NewsRow = Omit<NewsItem, 'liked' | 'likes' | 'comments'> & { likedBy: number[] };

/**
 * `parentId` is the position of the parent in this table, counted from 1, since ids are given as
 * index + 1. The 8 in the ninth row answers the eighth, under the same post. Add rows at the end,
 * or the replies point elsewhere. Times run from 12 minutes ago down by one per row, so a
 * fourteenth row would lie in the future.
 */
const COMMENTS: [postId: string, ownerId: number, text: string, parentId?: number][] = [
  [POST.photo, 9, 'Для «Бронзы» объезд брода будет?'],
  [POST.photo, 2, '@Игорь будет, по левому берегу. Метров на триста длиннее.', 1],
  [POST.photo, 3, 'Стою на втором КП, кто утонет — вытащу.'],
  [POST.photo, 13, '@Тимур верёвку бери подлиннее 😂', 3],
  [POST.photo, 8, '@Тимур и чай!', 3],
  [POST.photo, 3, '@Алёна чай будет.', 3],
  [POST.photo, 10, 'Резину какую ставить?'],
  [POST.video, 7, 'Чисто! На какой передаче?'],
  [POST.video, 15, '@Руслан вторая, и не сбрасывать.', 8],
  [POST.own, 4, 'Давление какое держишь?'],
];

/**
 * The paragraphs of `fullText` are joined by a blank line into one string.
 */
const seedNews = (): NewsRow[] => [
  {
    id: '1',
    title: 'Кубок Урала по эндуро пройдёт в пять этапов',
    summary: 'Сезон откроется в мае под Миассом и закончится в октябре в Златоусте.',
    fullText: [
      'Организаторы Кубка Урала опубликовали календарь сезона. Этапов станет пять: к привычным гонкам добавится двухдневная в Башкортостане.',
      'В зачёт пойдут четыре лучших результата. Классы остаются прежними, но для «Бронзы» на каждом этапе обещают объезды самых сложных участков.',
      'Регистрация на первый этап откроется за месяц до старта. Понадобится страховка от несчастного случая.',
    ].join('\n\n'),
    images: [photo('peaks').url, photo('trail').url],
    sourceName: 'Эндуро-вестник',
    sourceUrl: 'https://news.example/ural-cup',
    publishedAt: minutesAgo(514),
    likedBy: riders(8, 25),
  },
];

/** What stands around the posts. */
export const newFeed = () => ({
  comments: COMMENTS.map(([postId, ownerId, text, parentId], i): CommentRow => ({
    id: String(i + 1),
    postId,
    ownerId,
    text,
    parentId: parentId ? String(parentId) : null,
    createdAt: minutesAgo(12 - i),
    likedBy: riders(20, 19 + ((i + 2) % 4)),
  })),
  follows: [
    ...[2, 3, 4, 6, 8, 9].map((to) => ({ from: 1, to })),
    ...[14, 17, 18, 19, 27, 28, 29].map((from) => ({ from, to: 1 })),
  ],
  ambassadors: [7, 15],
  news: seedNews(),
  newsComments: [
    { id: '1', newsId: '1', ownerId: 7, text: 'Двухдневка у нас — наконец-то!', createdAt: minutesAgo(400) },
  ] as NewsCommentRow[],
  storyComments: [
    { id: '1', storyId: '1', ownerId: 9, text: 'Камни хоть убрали с поворота?', createdAt: minutesAgo(200) },
  ] as StoryCommentRow[],
});
