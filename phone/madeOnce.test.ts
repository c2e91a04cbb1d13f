/*
 * Checks that what a rider makes while the network fails is there once, unless he asks for
 * another. `MAKINGS` describes the cases as data: where to go, what to press, which request makes
 * the thing and how to count it in the server's world. `pressOnce` plays a case up to a first
 * press whose answer is lost, mends the network and returns the count from before; tests go on
 * from there with a second press, a correction or a restart. Others cover requests that never
 * arrived or were sent twice.
 */
import { screen } from '@testing-library/react-native';

import { type World } from '@server/world';
import { CLUB } from '@server/world/clubs';
import { EVENT } from '@server/world/events';
import { RIDE } from '@server/world/rides/season';

import { kill, launch, onThePhone, pass, signInAs } from './app';
import { type Step, walk } from './steps';

// Whatever makes something new: its answer is lost, the network with it, and the rider presses again.

type Making = {
  url: string;
  as?: number;
  /**
   * Runs before the first count and the launch, so what it adds is not taken for something made.
   */
  prepare?: (world: World) => void;
  /** Up to the press. */
  steps: Step[];
  press: string | RegExp;
  /** Between the two presses. */
  meanwhile?: Step[];
  /**
   * Matched against the path of the POST whose answer is to be lost. The `$` keeps out longer
   * paths: `/^\/stories$/` leaves `/stories/2/comments` alone.
   */
  post: RegExp;
  /**
   * Only the difference between two calls matters, so it may start from any number but has to grow
   * by one for each thing made.
   */
  made: (world: World) => number;
  /** What the rider corrects after the first press. */
  corrected?: Step[];
  /** Then the first one is there: he is asked whether he wants another, or told. */
  told?: string;
};

const EARLIER = 'Публикация вышла с прошлой попытки — исправьте её в ленте';

const comment = (url: string, send: string, into: string, ...before: Step[]) => ({
  url,
  steps: [...before, { type: 'Едем', into }],
  press: send,
  post: /comments$/,
});

/**
 * The keys are test titles and also how later tests pick a case. Those lookups end in `!`, so a
 * renamed key fails only at run time.
 */
const MAKINGS: Record<string, Making> = {
  'a comment on a post': {
    ...comment('/posts/1', 'Отправить комментарий', 'Написать комментарий…'),
    made: ({ feed }) => feed.comments.length,
  },
  'a comment on news': {
    ...comment('/news/1', 'Отправить комментарий', 'Комментарий…'),
    made: ({ feed }) => feed.newsComments.length,
  },
  'a comment on a story': {
    ...comment('/stories/2', 'Отправить', 'Комментарий…', { press: 'Комментарии' }),
    made: ({ feed }) => feed.storyComments.length,
  },
  'a comment in a club': {
    ...comment(`/team/${CLUB.venue}`, 'Отправить комментарий', 'Комментарий…', { press: 'Комментарии' }),
    made: ({ clubLife }) => clubLife.posts.flatMap(({ comments }) => comments).length,
  },
  'an own news item': {
    url: '/admin/news',
    as: 5,
    // The key is the account of `as`, and Infinity lies past any time the clock reaches in the
    // long waits below.
    prepare: ({ moderation }) => void (moderation.secondFactor.until[5] = Infinity),
    steps: [{ press: 'Своя новость' }, { type: 'Трасса открыта', into: 'Заголовок *' }],
    press: 'Опубликовать',
    post: /news\/create$/,
    made: ({ feed }) => feed.news.length,
  },
  'a story': {
    url: '/create?tab=story',
    steps: [{ press: 'Галерея' }],
    press: 'Опубликовать',
    post: /^\/stories$/,
    made: ({ stories }) => stories.length,
    corrected: [{ type: 'Брод', into: 'Подпись' }],
    told: EARLIER,
  },
  'a story that gets another photo': {
    url: '/create?tab=story',
    steps: [{ press: 'Галерея' }],
    press: 'Опубликовать',
    post: /^\/stories$/,
    made: ({ stories }) => stories.length,
    corrected: [{ press: 'Заменить' }],
    told: 'Такая история уже есть',
  },
  'a post whose photo was changed': {
    url: '/create',
    steps: [{ press: 'Галерея' }, { see: 'Фото 1' }, { press: 'Галерея' }, { see: 'Фото 2' }],
    press: 'Опубликовать',
    meanwhile: [{ press: 'Обрезать фото' }, { press: '1:1' }, { press: 'Готово' }],
    post: /finalize$/,
    made: ({ posts }) => posts.length,
    corrected: [{ press: 'Закрыть' }],
    told: EARLIER,
  },
  'an own work': {
    url: '/garage/101?tab=schedule',
    steps: [
      { press: 'Настроить регламент' },
      { press: 'Добавить свою работу' },
      { type: 'Промыть радиатор', into: 'Название' },
      { type: '30', into: 'Интервал — каждые N моточасов' },
    ],
    press: 'Сохранить',
    post: /reminders$/,
    made: ({ garage }) => garage.works.length,
    corrected: [{ type: '40', into: 'Интервал — каждые N моточасов' }],
    told: 'Такая работа уже есть',
  },
  'an entry of the service book': {
    url: '/garage/101',
    steps: [{ press: 'Добавить запись об обслуживании' }, { type: '2000', into: 'Запчасти' }],
    press: 'Сохранить',
    post: /service$/,
    made: ({ garage }) => garage.entries.length,
    corrected: [{ type: '2500', into: 'Запчасти' }],
    told: 'Такая запись уже есть',
  },
  'a vehicle': {
    url: '/garage?add=1',
    as: 40,
    steps: [{ press: 'Другая' }, { press: 'KTM' }],
    press: 'Добавить',
    post: /^\/garage$/,
    made: ({ garage }) => garage.vehicles.length,
    corrected: [{ press: 'Yamaha' }],
    told: 'Такая техника уже есть',
  },
  'a service request': {
    url: '/garage/102?request=1',
    steps: [{ press: 'Олег Сорокин' }, { type: 'Стучит тормоз', into: 'Комментарий' }],
    press: 'Отправить заявку',
    post: /service-request$/,
    made: ({ garage }) => garage.requests.length,
    corrected: [{ type: 'Стучит задний тормоз', into: 'Комментарий' }],
    told: 'Такая заявка уже есть',
  },
  'an order of merchandise': {
    url: `/team/merch?id=${CLUB.venue}`,
    steps: [{ press: 'Заказать: Джерси «Таганай»' }],
    press: 'Отправить заявку',
    post: /order$/,
    made: ({ clubLife }) => clubLife.orders.length,
  },
  'an item of merchandise': {
    url: `/team/manage?id=${CLUB.venue}`,
    as: 6,
    steps: [{ press: 'Мерч, 1' }, { press: 'Добавить товар' }, { type: 'Кепка', into: 'Название товара' }],
    press: 'Добавить в каталог',
    post: /merch$/,
    made: ({ clubLife }) => clubLife.merch.length,
  },
  'a community': {
    url: '/team/create?template=crew',
    steps: [{ type: 'Ночные ёжики', into: 'Название *' }],
    press: /^Создать: /,
    post: /^\/teams$/,
    made: ({ clubs }) => clubs.length,
    corrected: [{ type: 'Ночные ежи', into: 'Название *' }],
    told: 'Такое сообщество уже есть',
  },
  'a photo of a film': {
    url: `/outing?rideId=${RIDE.full}`,
    steps: [],
    press: 'Добавить фото и видео в фильм',
    post: /media$/,
    made: ({ films }) => films.items.length,
  },
  'a penalty in the results': {
    url: `/organizer/race-results?id=${EVENT.race.today}&day=1`,
    as: 2,
    steps: [{ press: /Вера Громова/ }, { press: 'Штраф' }, { type: '5', into: 'Минуты' }],
    press: 'Начислить',
    post: /penalties$/,
    made: ({ timing }) => timing.penalties.length,
    corrected: [{ type: '10', into: 'Минуты' }],
    told: 'Такой штраф уже есть',
  },
  'a penalty in the qualification': {
    url: `/organizer/qualification?eventId=${EVENT.race.today}&tab=penalties`,
    as: 2,
    steps: [{ press: 'Добавить' }, { press: /Вера Громова/ }, { type: '5', into: 'Штрафное время (минуты)' }],
    press: 'Добавить штраф',
    post: /penalties$/,
    made: ({ timing }) => timing.penalties.length,
    corrected: [{ type: '10', into: 'Штрафное время (минуты)' }],
    told: 'Такой штраф уже есть',
  },
  'a pass that no marshal has marked': {
    url: `/organizer/marks-audit?id=${EVENT.race.today}`,
    as: 2,
    steps: [{ press: 'Добавить' }],
    press: 'Добавить',
    meanwhile: [{ press: 'Добавить' }],
    post: /laps$/,
    // `steps` and `press` press the same label one after the other, so `meanwhile` repeats the
    // first of them before the second try.
    made: ({ timing }) => timing.attempts.flatMap(({ marks }) => marks).length,
  },
  'a checkpoint': {
    url: `/organizer/checkpoints?eventId=${EVENT.race.today}`,
    as: 2,
    steps: [],
    press: 'Добавить КП',
    post: /checkpoints$/,
    // Splitting gives one piece more than there are matches: three checkpoints count as 4, and a
    // fourth makes 5. The extra one is in both counts and drops out.
    made: (world) => JSON.stringify(world.course).split('"type":"CP"').length,
  },
  'the same tour on other days': {
    url: '/organizer/manage-tour?id=211',
    as: 2,
    steps: [{ press: 'Тур' }, { press: 'Условия' }, { press: 'Повторить на другие даты' }],
    press: 'Создать копию',
    post: /duplicate$/,
    made: ({ events }) => events.rows.length,
    corrected: [{ type: 'Ещё один тур', into: 'Название' }],
    told: 'Такая копия уже есть',
  },
};

const server = onThePhone();

/** Up to the first press, of which the answer is lost, and back into the network. Returns how many were there before. */
async function pressOnce({ url, as = 1, prepare, steps, press, post, made }: Making): Promise<number> {
  prepare?.(server().world);
  const before = made(server().world);
  signInAs(server(), as);
  await launch(url);
  await walk(...steps);

  const isSent = () => server().seen.some((asked) => asked.method === 'POST' && post.test(asked.path));
  // The POST does its work and only its answer is lost. From then on the reads fail too, before
  // they reach the server, so the app cannot learn from them that the thing exists. The replaced
  // `test` ignores the path it is given and asks `isSent`; until the POST has been seen, the GETs
  // go through.
  const mend = [
    server().trouble({ method: 'POST', path: post, cut: 'after' }),
    server().trouble({ method: 'GET', path: Object.assign(/from then on/, { test: isSent }), cut: 'before' }),
  ];
  await walk({ press });
  await pass(25_000, 500); // until the last of its tries has been given up
  // Ended only now: sooner, one of the tries could still bring back an answer, and the second
  // press would no longer be made in doubt.
  mend.forEach((end) => end());
  expect(made(server().world)).toBe(before + 1);
  return before;
}

test.each(Object.entries(MAKINGS))('%s is there once', async (_, making) => {
  const { press, meanwhile = [], made } = making;
  const before = await pressOnce(making);
  await walk(...meanwhile, { press });
  await pass(5000, 500);
  expect(made(server().world)).toBe(before + 1);
});

const CORRECTED = Object.entries(MAKINGS).filter(([, { corrected }]) => corrected);
test.each(CORRECTED)('%s is there once when it was corrected between two presses', async (_, making) => {
  const { press, corrected = [], told = '', made } = making;
  const before = await pressOnce(making);
  // `meanwhile` is not walked here: a case that needs taps before its second press has them in
  // `corrected`, as the changed photo does with 'Закрыть'.
  await walk(...corrected, { press }, { see: told });
  // The question waits for an answer, and declining keeps the count at one more than before.
  // `EARLIER` is a mere notice, with nothing to decline.
  if (told !== EARLIER) await walk({ press: 'Не добавлять' });
  await pass(5000, 500);
  expect(made(server().world)).toBe(before + 1);
});

test('who wants another after all gets it', async () => {
  const making = MAKINGS['a penalty in the results']!;
  const before = await pressOnce(making);
  // The same correction as above, answered the other way: the penalty of 5 minutes stays and one
  // of 10 joins it, so the count rises by 2.
  await walk(...making.corrected!, { press: making.press }, { press: 'Добавить ещё один' });
  await pass(5000, 500);
  expect(making.made(server().world)).toBe(before + 2);
});

test('a comment that had arrived before the app’s end waits in its field, and is not sent again unasked', async () => {
  const making = MAKINGS['a comment on a post']!;
  const before = await pressOnce(making);
  await kill();
  await launch(making.url);
  // The text has outlived the app and stands in its field. Pressing brings the question, because
  // the first comment did arrive; declining must also empty the field, as the last line checks.
  await walk({ see: 'Едем' }, { press: making.press }, { press: 'Не добавлять' }, { wait: 2000 });
  expect(making.made(server().world)).toBe(before + 1);
  expect(screen.queryByDisplayValue('Едем')).toBeNull();
});

test.each(['the app’s end', 'a refusal'])(
  'a comment that never arrived is sent after %s without a question, though its rider wrote the same last week',
  async (end) => {
    const { url, press, steps, made } = MAKINGS['a comment on a post']!;
    signInAs(server(), 1);
    await launch(url);
    await walk(...steps, { press }, { wait: 1000 });
    // Taken after the first comment went through, so it already holds one with the same words, and
    // the one more expected at the end is the second.
    const before = made(server().world);
    const isRefused = end === 'a refusal';
    const mend = server().trouble({ path: /./, ...(isRefused ? { status: 429 } : { cut: 'before' }) });
    await walk(...steps, { press }, { wait: 3000 });
    // The app ends while the trouble lasts, so none of its tries can slip through once the network
    // is back. After a refusal it lives on.
    if (!isRefused) await kill();
    mend();
    if (!isRefused) await launch(url);
    // Only the press is repeated, not the typing: the words still have to be in the field. A
    // question would remain unanswered here, and the count would not grow.
    await walk({ press }, { wait: 2000 });
    expect(made(server().world)).toBe(before + 1);
  },
);

test('a comment that never arrived is not taken for the same words of another rider', async () => {
  signInAs(server(), 1);
  await launch(`/team/${CLUB.venue}`);
  await walk({ press: 'Комментарии' }, { type: 'Едем', into: 'Комментарий…' });
  // Put straight into the world once the screen is open, under an owner other than the signed-in
  // account 1. All posts get it, so it does not matter under which of them the rider writes.
  for (const { comments } of server().world.clubLife.posts)
    comments.push({ id: '9001', ownerId: 6, text: 'Едем' });
  server().trouble({ method: 'POST', path: /comments$/, cut: 'before' });
  await walk({ press: 'Отправить комментарий' });
  await pass(25_000, 500);
  // An emptied field would mean that the app took the other rider's words for its own comment and
  // thought it delivered.
  expect(screen.getByDisplayValue('Едем')).toBeTruthy();
});

test.each([
  'a penalty in the results',
  'a penalty in the qualification',
  'a pass that no marshal has marked',
])('%s counts once, though a connection that breaks makes the system send it again', async (what) => {
  const { url, as = 1, steps, press, post, made } = MAKINGS[what]!;
  const before = made(server().world);
  signInAs(server(), as);
  await launch(url);
  const send = jest.spyOn(globalThis, 'fetch');
  // `fetch` has to be a mock already when this runs: `spyOn` then returns that mock, and its
  // present implementation does the sending below.
  const once = send.getMockImplementation()!;
  send.mockImplementation(async (asked, options) => {
    // The first answer is dropped and the same options go out again, so the server gets two equal
    // requests while the app knows of one.
    if (options?.method === 'POST' && post.test(new URL(String(asked)).pathname)) await once(asked, options);
    return once(asked, options);
  });
  await walk(...steps, { press });
  await pass(3000, 500);
  send.mockRestore();
  expect(made(server().world)).toBe(before + 1);
});
