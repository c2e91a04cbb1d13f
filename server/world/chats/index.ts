import { EVENT } from '../events';
import { at, minutesAgo } from '../time';
import { clip, picture, previewOf, regulation, roundClip, voice } from './files';
import { addChat, addMessage, type ChatRow, type Chats, emptyChats, type MessageRow, seatOf } from './rows';

/** The chats that other seeds and the walks name. Rider 1 is in all of them. */
export const CHAT = {
  /** With rider 2: every kind of attachment. */
  direct: '501',
  /** With rider 4, the club's mechanic: a service request's card, pinned, and a note on it. */
  mechanic: '502',
  /** Rider 15, a stranger, has written to rider 1; rider 1 has written to the stranger 18. */
  incoming: '503',
  outgoing: '504',
  /** With rider 8: archived by rider 1. */
  archived: '505',
  /** Of club 11: three pages long, with a pinned message, a poll and a ride proposal. Rider 2 runs it. */
  club: '511',
  /** Of the training ahead, with a guest; of the race ahead, where only its team writes; of a race that is over. */
  event: '521',
  announcements: '522',
  over: '523',
} as const;

/** The token of the club chat's invitation link. */
export const CLUB_INVITE = 'c7f3a91e52d0';

const HOUR = 60;
const DAY = 24 * HOUR;
const LINK = 'https://trails.example/yurmash/brody';

/** Minutes ago, the author, the text. `answers`: how many messages back the quoted one stands. */
type Line = [ago: number, userId: number, text: string, rest?: Partial<MessageRow> & { answers?: number }];

/** Everybody who has written, and rider 1, has read it all, but for the last `unread` messages of rider 1. */
function seed(chats: Chats, fields: Parameters<typeof addChat>[1], lines: Line[], unread = 0): ChatRow {
  const chat = addChat(chats, { createdAt: at(-40), ...fields });
  for (const [ago, userId, text, { answers, ...rest } = {}] of lines) {
    const replyToId = answers ? chat.messages.at(-answers)?.id : undefined;
    addMessage(chats, chat, userId, { text, createdAt: minutesAgo(ago), replyToId, ...rest });
  }
  seatOf(chat, 1);
  for (const [userId, seat] of Object.entries(chat.seats)) {
    const read = chat.messages.at(userId === '1' ? -1 - unread : -1);
    Object.assign(seat, { readSeq: read?.seq ?? 0, readAt: read?.createdAt });
  }
  return chat;
}

const direct = (id: string, peer: number, requestBy?: number) =>
  ({ id, kind: 'dm', pair: [1, peer], requestBy }) satisfies Partial<ChatRow>;

const SMALL_TALK = [
  'Кто сегодня вечером на карьер?',
  'Я буду к семи',
  'На подъёме за ЛЭП размыло колею, держитесь правее',
  'У кого есть запасная камера на 18?',
  'Есть, привезу',
  'В прицепе одно место свободно',
  'После дождя корни как мыло. Давление спустил до 0,6 — совсем другое дело',
  'Принято 👍',
  'Через ручей у пасеки упала сосна, объезд слева',
  'Возьму пилу',
  'Отличный был круг, всем спасибо!',
];
const TALKERS = [9, 8, 3, 13, 13, 6, 22, 1, 2, 4, 26, 17, 1];

const clubHistory = (): Line[] =>
  Array.from({ length: 120 }, (_, i) => [
    (22 - Math.floor(i / 6)) * DAY - (i % 6) * 4,
    TALKERS[i % TALKERS.length]!,
    SMALL_TALK[i % SMALL_TALK.length]!,
  ]);

function seedDirectChats(chats: Chats) {
  const marina: Line[] = [
    [2 * DAY, 2, 'Артём, привет! На тренировку в итоге едешь?'],
    [2 * DAY - 6, 1, 'Привет! Да, уже записался', { reactions: { 2: '🔥' } }],
    [2 * DAY - 9, 2, 'Регламент на всякий случай', { media: [regulation()] }],
    [DAY + 50, 1, '', { media: [picture('climb')] }],
    [DAY + 48, 1, 'Вот этот подъём никак не даётся', { edited: true }],
    [DAY + 30, 2, '', { media: [voice()] }],
    [DAY + 28, 2, '', { media: [roundClip()] }],
    [DAY + 20, 1, '', { deleted: true }],
    [3 * HOUR, 2, `Почитай перед выездом: ${LINK}`, { linkPreview: previewOf(LINK) }],
    [2 * HOUR, 1, 'Спасибо, пригодится', { answers: 1 }],
    [14, 2, 'С прошлой субботы', { media: [picture('ford'), picture('wood'), clip()] }],
    [12, 2, 'Сбор в 10:30 у шлагбаума, не опаздывай'],
  ];
  seed(chats, direct(CHAT.direct, 2), marina, 2);
  const mechanic = seed(chats, direct(CHAT.mechanic, 4), [
    [2 * DAY, 1, '', { cardOfRequest: '501' }],
    [DAY, 4, 'Заявка принята. Привозите к десяти, за день управлюсь.', { noteOnRequest: '501' }],
    [5 * HOUR, 1, 'Олег, заодно посмотришь вилку? Потекло левое перо'],
    [4 * HOUR, 4, 'Посмотрю, сальники есть'],
  ]);
  mechanic.pinnedId = mechanic.messages[0]!.id;
  const stranger: Line[] = [[50, 15, 'Добрый день! Видел ваш трек по Медвежьей петле. Новичок проедет?']];
  seed(chats, direct(CHAT.incoming, 15, 15), stranger, 1);
  seed(chats, direct(CHAT.outgoing, 18, 1), [[3 * DAY, 1, 'Виктор, здравствуйте! Прицеп ещё продаёте?']]);
  const old = seed(chats, direct(CHAT.archived, 8), [[30 * DAY, 8, 'Перчатки нашлись, спасибо!']]);
  seatOf(old, 1).archived = true;
}

function seedClubChat(chats: Chats) {
  const poll = {
    question: 'Куда едем в субботу?',
    options: ['Медвежья петля', 'Чёрная скала', 'Карьер'],
    multi: false,
    closesAt: at(3, 20),
    votes: { 2: [0], 8: [0], 9: [1], 13: [0], 22: [2] },
  };
  const ride = {
    title: 'Вечерний круг по хребту',
    startsAt: at(2, 18),
    place: 'Заправка в Ключегорске',
    note: 'Темп спокойный, нужен свет',
    answers: { 8: 'GOING', 9: 'GOING', 13: 'MAYBE' } as const,
  };
  const lines: Line[] = [
    [23 * DAY, 2, 'Правило клуба: в лес поодиночке не ездим, о выезде пишем сюда'],
    ...clubHistory(),
    [
      DAY + 15,
      9,
      '',
      { media: [picture('sunset'), picture('peaks')], reactions: { 1: '🔥', 2: '🔥', 8: '❤️' } },
    ],
    [DAY + 14, 9, 'Вчера на хребте'],
    [DAY + 5, 8, 'Мост у Черемшанки закрыт до весны', { forwardedFrom: 'Вера Громова' }],
    [3 * HOUR, 2, '', { poll }],
    [2 * HOUR, 6, '', { ride }],
    [40, 13, 'Могу взять двоих в прицеп'],
    [35, 8, 'Меня запиши!', { answers: 1, reactions: { 13: '👍' } }],
  ];
  const club = seed(chats, { id: CHAT.club, kind: 'team', subjectId: '11', banned: [34] }, lines, 3);
  club.pinnedId = club.messages[0]!.id;
  club.invite = { token: CLUB_INVITE, by: 2 };
  seatOf(club, 1).pinnedAt = at(-20);
}

function seedEventChats(chats: Chats) {
  const event = (id: string, subjectId: string) => ({ id, kind: 'event' as const, subjectId });
  seed(chats, { ...event(CHAT.event, EVENT.training.ahead), guests: [13] }, [
    [DAY, 2, 'Всем привет! Возьмите воду и запасные рычаги: будем много падать'],
    [DAY - 20, 12, 'А на «Кайо» справлюсь?'],
    [DAY - 25, 2, 'Конечно. Начнём с маленьких брёвен', { answers: 1, reactions: { 12: '❤️' } }],
  ]);
  const announced = seed(
    chats,
    { ...event(CHAT.announcements, EVENT.race.ahead), mode: 'ANNOUNCE', guests: [1] },
    [[6 * HOUR, 2, 'Техкомиссия открывается в 8:00. Регламент во вложении', { media: [regulation()] }]],
    1,
  );
  seatOf(announced, 1).muted = true;
  seed(chats, event(CHAT.over, EVENT.race.past), [[27 * DAY, 2, 'Спасибо всем! Протокол опубликован']]);
}

export function newChats(): Chats {
  const chats = emptyChats();
  seedDirectChats(chats);
  seedClubChat(chats);
  seedEventChats(chats);
  chats.seenAt = { 2: minutesAgo(12), 4: minutesAgo(4 * HOUR), 8: minutesAgo(35), 15: minutesAgo(50) };
  return chats;
}
