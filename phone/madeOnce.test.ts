import { type World } from '@server/world';
import { CLUB } from '@server/world/clubs';

import { launch, onThePhone, pass, signInAs } from './app';
import { type Step, walk } from './steps';

// Whatever makes something new: its answer is lost, the network with it, and the rider presses again.

type Making = {
  url: string;
  as?: number;
  prepare?: (world: World) => void;
  /** Up to the press. */
  steps: Step[];
  press: string;
  /** Between the two presses. */
  meanwhile?: Step[];
  post: RegExp;
  made: (world: World) => number;
};

const comment = (url: string, send: string, into: string, ...before: Step[]) => ({
  url,
  steps: [...before, { type: 'Едем', into }],
  press: send,
  post: /comments$/,
});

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
  },
  'a post whose photo was changed': {
    url: '/create',
    steps: [{ press: 'Галерея' }],
    press: 'Опубликовать',
    meanwhile: [{ press: 'Обрезать фото' }, { press: '1:1' }, { press: 'Готово' }],
    post: /finalize$/,
    made: ({ posts }) => posts.length,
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
  },
  'a service request': {
    url: '/garage/102?request=1',
    steps: [{ press: 'Олег Сорокин' }, { type: 'Стучит тормоз', into: 'Комментарий' }],
    press: 'Отправить заявку',
    post: /service-request$/,
    made: ({ garage }) => garage.requests.length,
  },
};

const server = onThePhone();

test.each(Object.entries(MAKINGS))('%s is there once', async (_, making) => {
  const { url, as = 1, prepare, steps, press, meanwhile = [], post, made } = making;
  prepare?.(server().world);
  const before = made(server().world);
  signInAs(server(), as);
  await launch(url);
  await walk(...steps);

  const isSent = () => server().seen.some((asked) => asked.method === 'POST' && post.test(asked.path));
  const mend = [
    server().trouble({ method: 'POST', path: post, cut: 'after' }),
    server().trouble({ method: 'GET', path: Object.assign(/from then on/, { test: isSent }), cut: 'before' }),
  ];
  await walk({ press });
  await pass(12_000, 500);
  mend.forEach((end) => end());
  expect(made(server().world)).toBe(before + 1);

  await walk(...meanwhile, { press });
  await pass(5000, 500);
  expect(made(server().world)).toBe(before + 1);
});
