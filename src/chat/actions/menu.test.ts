/*
 * Checks the rules behind a message's menu without rendering it: which labels a chat and a message
 * lead to, how an own reaction moves, and where the stack of reactions, bubble and menu lands. The
 * label cases feed a first page to a new chat, because `menuOf` reads the meta from the chat's
 * thread. The other two groups call plain functions that need no chat.
 */
import { newChat } from '../conversation/chat';
import { type ChatMessage, type MessagesReply } from '../records';
import { menuOf } from './menu';
import { menuLayout } from './menuLayout';
import { withReaction } from './reactions';

/**
 * Passed to `menuOf` in place of the real clock, so the cases of 47 and 49 hours stay on either
 * side of the edit limit.
 */
const NOW = Date.parse('2026-05-10T12:00:00Z');
const hoursAgo = (hours: number) => new Date(NOW - hours * 3_600_000).toISOString();
const DIRECT: MessagesReply = { kind: 'dm', canWrite: true };
const RUN: MessagesReply = { kind: 'team', event: { id: 11, role: 'org' }, canWrite: true, canPin: true };

test.each<[MessagesReply, Partial<ChatMessage>, string]>([
  [
    DIRECT,
    { mine: true, createdAt: hoursAgo(47) },
    'Ответить, Изменить, Переслать, Выбрать, Копировать, Удалить у обоих',
  ],
  [
    DIRECT,
    { mine: true, createdAt: hoursAgo(49) },
    'Ответить, Переслать, Выбрать, Копировать, Удалить у обоих',
  ],
  [
    DIRECT,
    { mine: true, text: '', media: [{ id: 1, kind: 'voice', url: '' }] },
    'Ответить, Переслать, Выбрать, Удалить у обоих',
  ],
  [{ kind: 'event' }, { kind: 'poll' }, 'Выбрать, Пожаловаться, Открыть паспорт'],
  [
    RUN,
    { kind: 'ride' },
    'Ответить, Выбрать, Закрепить, Пожаловаться, Открыть паспорт, Удалить у всех, Отстранить от чата',
  ],
  [
    { ...RUN, banned: ['2'], pinned: { id: '1' } },
    { kind: 'ride' },
    'Ответить, Выбрать, Открепить, Пожаловаться, Открыть паспорт, Удалить у всех, Вернуть в чат',
  ],
])('in the chat %j the message %j offers: %s', (reply, fields, labels) => {
  const chat = newChat('1');
  chat.tell({ type: 'firstPage', reply });
  const { items } = menuOf(
    chat,
    { id: 1, seq: 1, userId: 2, text: 'a', createdAt: hoursAgo(1), ...fields },
    NOW,
  );
  // Actions that do not apply stay in `items` as falsy values; they are dropped here, so the
  // string proves both the choice and the order.
  expect(items.flatMap((item) => (item ? [item.label] : [])).join(', ')).toBe(labels);
});

test.each([
  ['👍', '🔥2'],
  ['🔥', '🔥3!'],
  ['😮', '🔥2 😮1!'],
])('after an own 👍, a tap on %s leaves %s', (emoji, left) => {
  const had = [
    { emoji: '👍', count: 1, mine: true },
    { emoji: '🔥', count: 2 },
  ];
  const written = withReaction(had, emoji).map((one) => `${one.emoji}${one.count}${one.mine ? '!' : ''}`);
  expect(written.join(' ')).toBe(left);
});

// The menu is 238 high, the reactions take 60, and the stack has to stay between 32 and 784.
test.each([
  ['with room to spare', { y: 300, h: 40 }, { top: 240, bubbleHeight: 40 }],
  ['low on the screen', { y: 740, h: 40 }, { top: 438, bubbleHeight: 40 }],
  ['half scrolled off', { y: -20, h: 40 }, { top: 32, bubbleHeight: 40 }],
  ['taller than the screen', { y: 100, h: 900 }, { top: 32, bubbleHeight: 446 }],
])('the menu of a message %s', (_name, frame, place) => {
  // Four rows make 4 × 46 = 184, and with 42 for the status and 12 for the padding that is 238.
  const stack = {
    rect: { x: 190, w: 200, ...frame },
    own: true,
    rows: 4,
    hasReactions: true,
    hasStatus: true,
  };
  const layout = menuLayout(stack, { width: 390, height: 800, top: 24, bottom: 0 });
  // The bubble ends at 190 + 200 = 390, the full width, so the right edge would be 0 and is raised
  // to the margin of 8.
  expect(layout).toMatchObject({ ...place, edge: { right: 8 } });
});
