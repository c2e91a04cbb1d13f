import { useApi } from '@/core/load/useApi';
import { SectionTitle } from '@/ui/layout';
import { LuxEmpty } from '@/ui/lux';
import { Loaded, Screen, ScreenScroll } from '@/ui/screen';

import { ActiveCard, OrderCard, RequestCard } from './cards';
import { type ServiceAccessInbox } from './records';

/** Where an owner answers the workshops that want to write into a service book. */
export function ServiceAccessScreen() {
  const inbox = useApi<ServiceAccessInbox>('/me/service-access', { onFocus: false });
  const { reload } = inbox;
  return (
    <Screen title="Сервисы">
      <Loaded query={inbox}>
        {({ requests, offers, active, garage }) => (
          <ScreenScroll onRefresh={reload}>
            {requests?.length || offers?.length || active?.length ? null : (
              <LuxEmpty
                icon="construct"
                tone="gold"
                title="Пока пусто"
                sub="Когда мастерская, где вы обслуживаетесь, работает в OSTRA.VELUND, она сможет писать выполненные работы прямо в журнал ТО вашей техники — с вашего разрешения. Запросы появятся здесь."
              />
            )}
            {requests?.length ? <SectionTitle>ЗАПРАШИВАЮТ ДОСТУП</SectionTitle> : null}
            {requests?.map((grant) => (
              <RequestCard key={grant.id} grant={grant} reload={reload} />
            ))}
            {offers?.length ? <SectionTitle>ПРИСЛАЛИ ЗАПИСЬ О РАБОТАХ</SectionTitle> : null}
            {offers?.map((order) => (
              <OrderCard key={order.id} order={order} garage={garage ?? []} reload={reload} />
            ))}
            {active?.length ? <SectionTitle>ДОСТУП ОТКРЫТ</SectionTitle> : null}
            {active?.map((grant) => (
              <ActiveCard key={grant.id} grant={grant} reload={reload} />
            ))}
          </ScreenScroll>
        )}
      </Loaded>
    </Screen>
  );
}
