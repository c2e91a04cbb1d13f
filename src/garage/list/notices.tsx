import { router } from 'expo-router';

import { Icon } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { IconTile } from '@/ui/ListRow';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type GarageSummary } from '../records';
import { dateTimeRu } from '../requestTexts';
import { ListCard } from './ListCard';

export const OfflineNote = ({ since }: { since: number }) => (
  <Row accessible role="status" aria-live="polite">
    <Icon name="cloud-offline-outline" size={16} color={C.mu} />
    <Txt kind="caption" color={C.mu}>
      {`Нет связи. Показываем сохранённое ${dateTimeRu(since)}.`}
    </Txt>
  </Row>
);

type BannerProps = { title: string; sub: string; label: string; path: string; tint: string; color: string };

const Banner = ({ title, sub, label, path, tint, color }: BannerProps) => (
  <ListCard tint={tint} label={label} onPress={() => router.navigate(path)}>
    <IconTile icon="construct" color={color} size={40} />
    <Column grow gap={2}>
      <Txt weight="800">{title}</Txt>
      <Txt kind="note" color={C.mu}>
        {sub}
      </Txt>
    </Column>
    <Icon name="chevron-forward" size={16} color={C.mu} />
  </ListCard>
);

/** What workshops want of this owner. */
export const AccessBanner = ({ access }: { access: GarageSummary['serviceAccess'] }) =>
  access && (access.requests ?? 0) + (access.offers ?? 0) > 0 ? (
    <Banner
      title={access.requests ? 'Сервис просит доступ к журналу' : 'Сервис прислал запись о работах'}
      sub={access.serviceName || 'Мастерская'}
      label="Открыть запросы сервисов"
      path="/service-access"
      tint={C.pur}
      color={C.gold}
    />
  ) : null;

/** What owners want of this mechanic. */
export const RequestsBanner = ({ count }: { count: number }) =>
  count > 0 ? (
    <Banner
      title={count === 1 ? 'Заявка ждёт вашего ответа' : `Заявки ждут вашего ответа: ${count}`}
      sub="Нажмите, чтобы принять или ответить"
      label="Открыть входящие заявки"
      path="/service/requests?box=incoming"
      tint={C.acc}
      color={C.acc}
    />
  ) : null;
