import { router } from 'expo-router';
import { useCallback, useState } from 'react';

import { useScreenFocus } from '@/core/load/screenFocus';
import { listOfflinePacks, type OfflinePackInfo } from '@/maps/offline/packs';
import { Toggle } from '@/ui/controls/Toggle';
import { type IconName } from '@/ui/Icon';
import { useAction } from '@/ui/sheets';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';

import { Card, Row } from '../card/Card';
import { toggleHealth, useHealthConsent } from '../consents/health';
import { deleteAccount, exportData, logoutAll } from './accountActions';
import { setMarketingConsent, toggleDiscoverable } from './accountSettings';
import { offlineMapsText, privacyText } from './texts';

const opens = (path: string) => () => router.navigate(path);

type SwitchLineProps = {
  icon: IconName;
  label: string;
  sub: string;
  last?: boolean;
  value: boolean;
  onChange: (on: boolean) => void;
};

const SwitchLine = ({ value, onChange, ...row }: SwitchLineProps) => (
  <Row {...row} control={<Toggle label={row.label} value={value} onChange={onChange} />} />
);

export const PrivacyCard = ({ privacy, discoverable }: { privacy: string; discoverable: boolean }) => (
  <Card title="Приватность">
    <Row
      icon="eye-outline"
      label="Статистика паспорта"
      sub={privacyText(privacy)}
      onPress={opens('/passport/me')}
    />
    <SwitchLine
      last
      icon="search-outline"
      label="Меня можно найти в поиске"
      sub="По номеру телефона и имени"
      value={discoverable}
      onChange={toggleDiscoverable}
    />
  </Card>
);

export const NotificationsCard = ({ marketing }: { marketing: boolean }) => (
  <Card title="Уведомления" glow={C.gold}>
    <Row
      icon="notifications-outline"
      label="Push и тихие часы"
      sub="Приглашения, сообщения, реклама"
      onPress={opens('/account/notifications')}
    />
    <SwitchLine
      last
      icon="megaphone-outline"
      label="Рекламные рассылки"
      sub="Новости, акции, анонсы · 38-ФЗ"
      value={marketing}
      onChange={setMarketingConsent}
    />
  </Card>
);

export function DevicesCard() {
  const { granted } = useHealthConsent();
  const [packs, setPacks] = useState<OfflinePackInfo[]>([]);
  useScreenFocus(useCallback(() => void listOfflinePacks().then(setPacks), []));
  return (
    <Card title="Устройства и карты" glow={C.blu}>
      <Row
        icon="watch-outline"
        label="Часы и устройства"
        sub="Garmin, Apple Watch, Amazfit, импорт трека"
        onPress={opens('/account/garmin')}
      />
      <SwitchLine
        icon="heart-outline"
        label="Пульс с часов"
        sub={granted ? 'Разрешено' : 'Не сохраняется'}
        value={granted}
        onChange={(on) => toggleHealth(on, 'settings')}
      />
      <Row
        last
        icon="map-outline"
        label="Офлайн-карты"
        sub={offlineMapsText(packs)}
        onPress={opens('/offline-packs')}
      />
    </Card>
  );
}

export function SecurityCard({ onDeletionRequested }: { onDeletionRequested: () => Promise<void> }) {
  const [exporting, run] = useAction();
  return (
    <Card title="Безопасность и данные" glow={C.grn}>
      <Row
        icon="shield-checkmark-outline"
        label="Данные и согласия"
        sub="152-ФЗ: журнал, экспорт, удаление"
        onPress={opens('/account/consents')}
      />
      <Row
        icon="share-social-outline"
        label="Экспорт данных"
        sub="Выгрузка своих данных в JSON"
        right={exporting ? <Spinner /> : undefined}
        onPress={() => run(exportData)}
      />
      <Row icon="phone-portrait-outline" label="Выйти со всех других устройств" onPress={logoutAll} />
      <Row
        last
        icon="trash-outline"
        color={C.red}
        label="Удалить аккаунт"
        sub="Можно отменить в течение 30 дней"
        onPress={() => deleteAccount(onDeletionRequested)}
      />
    </Card>
  );
}

const QUEUES: [icon: IconName, label: string, path: string][] = [
  ['newspaper-outline', 'Новости · черновики ИИ', '/admin/news'],
  ['flag-outline', 'Жалобы на треки', '/admin/track-reports'],
  ['alert-circle-outline', 'Жалобы на посты', '/admin/post-reports'],
  ['person-remove-outline', 'Жалобы на профили', '/admin/user-reports'],
  ['chatbubble-ellipses-outline', 'Жалобы на истории и комментарии', '/admin/content-reports'],
];

export const ModerationCard = () => (
  <Card title="Модерация" glow={C.pur}>
    {QUEUES.map(([icon, label, path], i) => (
      <Row key={path} icon={icon} label={label} last={i === QUEUES.length - 1} onPress={opens(path)} />
    ))}
  </Card>
);
