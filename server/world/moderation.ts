import { type MontageRecord } from '@/feed/post/montage';
import { type NewsItem } from '@/feed/records';

import { photo } from './media';
import { POST } from './posts';
import { type ReportKind, type ReportRow } from './reports';
import { minutesAgo } from './time';
import { type TrackRow } from './trails';

const COMPLAINTS: [kind: ReportKind, targetId: string, reporterId: number, reason: string][] = [
  ['story', '4', 14, 'Опасное или незаконное'],
  ['story', '4', 21, 'Другое'],
  ['postComment', '4', 18, 'Оскорбления или травля'],
  ['storyComment', '99', 9, 'Спам или реклама'],
  ['post', POST.mixed, 27, 'Опасное или незаконное'],
  ['post', POST.ad, 12, 'Спам или реклама'],
  ['post', POST.ad, 19, 'Спам или реклама'],
  ['track', '606', 16, 'Опасное или незаконное'],
  ['user', '38', 12, 'Спам или реклама'],
];

const drafts = (): NewsItem[] => [
  {
    id: '101',
    title: 'В Сатке откроют учебную эндуро-трассу',
    summary: 'Круг в четыре километра с брёвнами и каменным садом заработает в июне.',
    fullText:
      'На месте старого отвала в Сатке строят учебную трассу. На круге будет шесть секций, у каждой — объезд для новичков.\n\nПо будням въезд обещают бесплатный, по выходным на трассе будет дежурить тренер.',
    imageUrl: photo('stones').url,
    origImageUrl: photo('climb').url,
    sourceName: 'Эндуро-вестник',
    sourceUrl: 'https://news.example/satka',
  },
  {
    id: '102',
    title: 'Лесные дороги закроют на время пожароопасного сезона',
    summary: 'Ограничение продлится три недели и не коснётся согласованных соревнований.',
    imageUrl: photo('wood').url,
    extraImages: [photo('meadow').url],
    sourceName: 'Лесничество',
  },
];

/** What the next collection of news finds. */
export const foundNews = (id: string): NewsItem => ({
  id,
  title: 'Зимняя серия на шипах соберёт полсотни пилотов',
  summary: 'Три гонки пройдут по льду озера и береговым тропам.',
  imageUrl: photo('sunset').url,
  sourceName: 'Эндуро-вестник',
  sourceUrl: 'https://news.example/winter',
});

/** `answers`: account → its answer. */
type MontageRow = Pick<MontageRecord, 'status'> & { id: string; answers: Record<number, string> };

/** What administrators work on. */
export const newModeration = () => ({
  /** Filed before the server started. Later ones stand in `reports`. */
  backlog: COMPLAINTS.map(([kind, targetId, reporterId, reason], i): ReportRow => ({
    id: 1001 + i,
    kind,
    targetId,
    reporterId,
    reason,
    createdAt: minutesAgo(10 - i),
  })),
  /** Taken off the map until they are brought back. */
  hiddenTracks: [] as TrackRow[],
  /** There is no authenticator here: it always shows this code. `until`: account → the end of its access. */
  secondFactor: { code: '246810', backupCodes: ['KX7M2QP9'], until: {} as Record<number, number> },
  drafts: drafts(),
  lastNewsId: 102,
  /** When the collection that is under way will end. */
  collectingUntil: null as number | null,
  montages: [
    { id: '1', status: 'PENDING_CONSENT', answers: { 1: 'PENDING', 9: 'ALLOW', 15: 'PENDING' } },
  ] as MontageRow[],
});
