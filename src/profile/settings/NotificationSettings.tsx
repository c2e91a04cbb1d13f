import { Toggle } from '@/ui/controls/Toggle';
import { type IconName } from '@/ui/Icon';
import { Panel } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { Note } from '@/ui/Note';
import { Loaded, Screen, ScreenScroll } from '@/ui/screen';
import { C } from '@/ui/theme';

import { useEditedRecord } from '../editedRecord';
import { PaneSpinner } from '../PaneSpinner';
import { pushPrefs, setPushCategory } from './pushPrefs';

const CATEGORIES: [key: string, title: string, sub: string, icon: IconName][] = [
  ['messages', 'Сообщения', 'личные сообщения от других райдеров', 'chatbubble-ellipses-outline'],
  ['social', 'Социальное', 'заявки в друзья, приглашения на события', 'people-outline'],
  ['events', 'События', 'допуск на гонку, новые заявки и ответы участников (организатору)', 'flag-outline'],
  ['service', 'Обслуживание техники', 'заявки механикам и сервисам, сроки ТО', 'construct-outline'],
  ['updates', 'Обновления приложения', 'напоминание обновиться на свежую версию', 'download-outline'],
];

export function NotificationSettings() {
  const query = useEditedRecord(pushPrefs, { onFocus: false });
  return (
    <Screen title="Уведомления" fallback="/settings">
      <Loaded
        query={query}
        placeholder={<PaneSpinner />}
        failed={{ title: 'Не удалось загрузить настройки' }}
      >
        {(prefs) => (
          <ScreenScroll>
            <Panel flush>
              {CATEGORIES.map(([key, title, sub, icon], i) => (
                <ListRow
                  key={key}
                  divided={i > 0}
                  icon={icon}
                  color={C.acc}
                  title={title}
                  sub={sub}
                  actions={
                    <Toggle
                      label={title}
                      value={prefs[key] !== false}
                      onChange={(on) => setPushCategory(key, on)}
                    />
                  }
                />
              ))}
            </Panel>
            <Note icon="warning-outline" color={C.gold}>
              SOS-оповещения персоналу события отключить нельзя — это безопасность участников.
            </Note>
          </ScreenScroll>
        )}
      </Loaded>
    </Screen>
  );
}
