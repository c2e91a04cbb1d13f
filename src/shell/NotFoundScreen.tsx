import { goToTab } from '@/core/links/goBack';

import { DeadEnd } from './DeadEnd';

export const NotFoundScreen = () => (
  <DeadEnd title="Такого экрана нет" text="Ссылка устарела или набрана с ошибкой." onHome={() => goToTab()} />
);
