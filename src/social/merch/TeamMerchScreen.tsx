import { useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { LuxButton, LuxEmpty, ShimmerList } from '@/ui/lux';
import { Screen, ScreenScroll } from '@/ui/screen';
import { runAction } from '@/ui/sheets';

import { listOrEmpty, openTeamScreen, teamRoute, useOfTeam, useTeam, useTeamId } from '../team';
import { liveOrder } from './merch';
import { MerchCard } from './MerchCard';
import { OrderSheet } from './OrderSheet';
import { type MerchItem, type MerchOrder, type MerchReply } from './records';

/** The member's side of the community's shop window. */
export function TeamMerchScreen() {
  const id = useTeamId();
  const team = useTeam(id);
  const merch = useOfTeam<MerchReply>(id, '/merch');
  const [ordering, setOrdering] = useState<MerchItem | null>(null);
  const items = listOrEmpty(merch, (reply) => reply.items);
  const canManage = Boolean(merch.data?.canManage);

  function reload() {
    void team.reload();
    return merch.reload();
  }
  const cancel = (order: MerchOrder) =>
    runAction(() => write.delete(apiPath`/merch-orders/${order.id}`).then(reload), {
      confirm: { title: 'Отозвать заявку?', confirmLabel: 'Отозвать', cancelLabel: 'Нет', tone: 'danger' },
    });

  function content() {
    if (team.data && !team.data.myRole) {
      return (
        <LuxEmpty
          icon="bag-handle-outline"
          title="Мерч для своих"
          sub="Атрибутика сообщества доступна участникам состава"
        />
      );
    }
    if (!items) return <ShimmerList count={2} height={200} />;
    return (
      <>
        {canManage ? (
          <LuxButton
            ghost
            icon="settings-outline"
            label="Каталог и заявки"
            onPress={() => openTeamScreen('manage', id)}
          />
        ) : null}
        {items.length === 0 ? (
          <LuxEmpty
            icon="bag-handle-outline"
            title="Мерча пока нет"
            sub={
              canManage
                ? 'Добавьте футболки, кепки, экипировку или наклейки в настройках сообщества'
                : 'Организатор ещё не собрал каталог'
            }
          />
        ) : null}
        {items.map((item) => (
          <MerchCard
            key={item.id}
            item={item}
            order={liveOrder(item, merch.data?.myOrders)}
            onOrder={() => setOrdering(item)}
            onCancel={cancel}
          />
        ))}
      </>
    );
  }

  return (
    <Screen title="Клубный мерч" subtitle={team.data?.name} fallback={teamRoute(id)}>
      <ScreenScroll onRefresh={reload}>{content()}</ScreenScroll>
      <OrderSheet teamId={id} item={ordering} onClose={() => setOrdering(null)} onSent={reload} />
    </Screen>
  );
}
