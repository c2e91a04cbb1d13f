/*
 * Walks the page of a service provider, once for a workshop with contacts and once for an
 * unclaimed one. The same press on 'Связаться' must show Telegram in the first case and 'Контакты
 * скрыты' in the second.
 */
import { PROVIDER } from '@server/world/providers';

import { openRoutes } from '../openRoutes';

openRoutes({
  '/provider/[id]': [
    {
      url: `/provider/${PROVIDER.workshop}`,
      steps: [
        { press: 'Изменить' },
        { press: 'Оценка 4 из 5' },
        { press: 'Опубликовать отзыв' },
        { press: 'Связаться' },
        { see: 'Telegram' },
      ],
    },
    { url: `/provider/${PROVIDER.unclaimed}`, steps: [{ press: 'Связаться' }, { see: 'Контакты скрыты' }] },
  ],
});
