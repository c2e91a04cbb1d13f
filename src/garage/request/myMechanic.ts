import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { noConnection } from '@/core/api/error';
import { type Id } from '@/core/api/record';
import { write } from '@/core/api/write';
import { dotted } from '@/core/text/names';
import { type ActionItem, openActions, openInfo, runAction } from '@/ui/sheets';

import { GARAGE } from '../useGarage';
import { NO_MECHANICS, type ServiceOptions } from './executors';

const TITLE = 'Мой механик';

/** Offers the executors that a vehicle's requests may go to by default. Rejects when they cannot be read. */
export async function openMyMechanic(motoId: Id): Promise<void> {
  const options = await api.get<ServiceOptions | null>(apiPath`/garage/${motoId}/service-options`);
  if (!options) throw noConnection();
  const { mechanics, services, preferred } = options;
  const saving = (body: object, done: string) => () =>
    runAction(() => write.put(apiPath`/garage/${motoId}/preferred-executor`, body), {
      phrase: 'сохранить выбор',
      done,
      drop: GARAGE,
    });

  const offered: ActionItem[] = [
    ...(mechanics ?? []).map(({ userId, name, teamName }) => ({
      icon: 'person' as const,
      label: name,
      sub: dotted('Механик', teamName),
      onPress: saving({ mechanicUserId: userId }, `Мой механик: ${name}`),
    })),
    ...(services ?? []).map(({ providerId, name, city }) => ({
      icon: 'build' as const,
      label: name,
      sub: dotted('Сервис', city),
      onPress: saving({ providerId }, `Мой сервис: ${name}`),
    })),
  ];
  if (!offered.length && !preferred) return openInfo({ title: TITLE, body: NO_MECHANICS });

  openActions({
    title: TITLE,
    subtitle: preferred
      ? `Сейчас: ${preferred.name}. Заявки по этой технике уходят ему.`
      : 'Выберите механика клуба или сервис — заявки по этой технике будут уходить ему.',
    items: [
      ...offered,
      preferred && {
        icon: 'close',
        tone: 'danger',
        label: 'Убрать моего механика',
        onPress: saving({}, 'Мой механик убран'),
      },
    ],
  });
}
