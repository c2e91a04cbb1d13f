/*
 * Opens the messaging settings as two sheets in a row. The first lists SETTINGS; a press reads the
 * chosen setting from the server, and only then does policyMenu show the second, with the current
 * choice marked. Picking another one writes it to the same path.
 */
import { api } from '@/core/api/client';
import { noConnection } from '@/core/api/error';
import { type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { type IconName } from '@/ui/Icon';
import { type ActionItem, afterSheet, openActions, runAction } from '@/ui/sheets';

import { type ChatPolicy } from '../infoRecords';

const CHOICES: [policy: ChatPolicy, label: string, icon: IconName][] = [
  ['all', 'Все', 'globe-outline'],
  ['contacts', 'Только друзья', 'people-outline'],
  ['none', 'Никто', 'lock-closed-outline'],
];

/**
 * `path` serves both the reading and the writing. `means` must explain every policy, because the
 * same choice has other consequences in each setting.
 */
type Setting = {
  path: string;
  icon: IconName;
  title: string;
  subtitle?: string;
  means: Record<ChatPolicy, string>;
};

const SETTINGS: Setting[] = [
  {
    path: '/profile/dm-policy',
    icon: 'chatbubble-outline',
    title: 'Кто может вам написать',
    subtitle: 'Друзья и организаторы ваших событий пишут всегда.',
    means: {
      all: 'Не из друзей — сначала запрос, вы решаете, отвечать ли',
      contacts: 'И организаторы событий, на которые вы записаны',
      none: 'Кроме друзей и организаторов ваших событий',
    },
  },
  {
    path: '/profile/seen-policy',
    icon: 'eye-outline',
    title: 'Кто видит, когда вы были в сети',
    means: {
      all: 'Собеседники видят «в сети» и когда вы заходили',
      contacts: 'И вы видите это время только у друзей',
      none: 'Вы тоже перестанете видеть, когда были в сети другие',
    },
  },
];

/** The menu before it stays, and shows that it works, until the setting has been read. */
async function policyMenu({ path, title, subtitle, means }: Setting): Promise<void> {
  // An empty reply is thrown as a lack of connection, so that the runAction around policyMenu gets
  // a failure and no menu opens with a guessed choice.
  const reply = await api.get<Sent<{ policy: ChatPolicy }> | null>(path);
  if (!reply) throw noConnection();
  // A reply without a policy is shown as "all".
  const current = reply.policy ?? 'all';
  const save = (policy: ChatPolicy, label: string) =>
    runAction(() => write.put(path, { policy }), {
      phrase: 'сохранить настройку',
      done: `Сохранено: ${label.toLowerCase()}`,
    });
  // The current choice gets a check mark and no `onPress`, so picking it writes nothing.
  const items = CHOICES.map(([policy, label, icon]): ActionItem => ({
    label,
    sub: means[policy],
    ...(policy === current
      ? { icon: 'checkmark-circle', tone: 'accent' }
      : { icon, onPress: () => save(policy, label) }),
  }));
  afterSheet(() => openActions({ title, subtitle, items }));
}

export function settingsMenu(): void {
  openActions({
    title: 'Настройки сообщений',
    items: SETTINGS.map((setting) => ({
      label: setting.title,
      icon: setting.icon,
      // The promise is returned, which ties the first sheet's item to the read.
      onPress: () => runAction(() => policyMenu(setting), { phrase: 'открыть настройку' }),
    })),
  });
}
