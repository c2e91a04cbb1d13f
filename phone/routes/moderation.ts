/*
 * Lists the moderation screens for openRoutes, each under its route pattern with the account to
 * sign in as and the steps to take there. The admin screens are walked as account 5, while the
 * consent entry names no account and fills its [id] through url.
 */
import { openRoutes } from '../openRoutes';

// The question after 'Удалить' is matched by /^Удалить .+\?$/, which needs some text and a closing
// question mark, so the button that was pressed cannot pass for it.
openRoutes({
  '/admin/content-reports': {
    as: 5,
    steps: [{ see: 'Открыть видео' }, { press: 'Удалить' }, { see: /^Удалить .+\?$/ }],
  },
  '/admin/post-reports': { as: 5, steps: [{ press: 'Скрыть' }, { see: 'Код из аутентификатора' }] },
  '/admin/track-reports': { as: 5, steps: [{ see: 'на карте' }] },
  '/admin/user-reports': { as: 5, steps: [{ see: 'Борис Князев' }] },
  '/admin/news': {
    as: 5,
    steps: [
      { see: 'Взять исходное фото' },
      { press: 'Своя новость' },
      { press: 'Опубликовать' },
      { see: 'Нужен заголовок' },
    ],
  },
  '/admin/stepup': { as: 5, steps: [{ type: '111111', into: 'Код' }, { see: 'Неверный код' }] },
  '/montage-consent/[id]': {
    url: '/montage-consent/1',
    steps: [{ press: 'Разрешить публикацию' }, { see: /Ждём решения остальных/ }],
  },
});
