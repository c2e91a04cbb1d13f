import { type ReactNode, useState } from 'react';
import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { listOf } from '@/core/api/record';
import { useApi } from '@/core/load/useApi';
import { RENTAL_VENUE_NAME } from '@/settings';
import { ChipRow } from '@/ui/controls/ChipRow';
import { Icon } from '@/ui/Icon';
import { Column, Panel, SectionTitle } from '@/ui/layout';
import { ListRow, type ListRowProps } from '@/ui/ListRow';
import { FadeInUp } from '@/ui/motion/FadeInUp';
import { Screen, ScreenScroll } from '@/ui/screen';
import { Spinner } from '@/ui/Spinner';
import { C, readable } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { dayAndTime } from '../dates';
import { BLUE } from '../vocabulary';
import { settlement } from './account';
import { amount, balanceOf } from './balance';
import { DayGroup } from './DayGroup';
import { type MemberFinance, type Period, type VisitDay } from './records';
import { StorageCalendar } from './StorageCalendar';

const PERIODS = [
  { key: 'week', label: 'Неделя' },
  { key: 'month', label: 'Месяц' },
  { key: 'year', label: 'Год' },
] as const;

function BalanceCard({ balance }: { balance: number }) {
  const { label, value, hint, color } = settlement(balance);
  return (
    <Panel gap={4} style={[styles.balance, { borderColor: color + '55' }]}>
      <Txt kind="label" color={C.mu}>
        {label}
      </Txt>
      <Txt kind="display" color={readable(color)}>
        {value}
      </Txt>
      <Txt kind="note">{hint}</Txt>
    </Panel>
  );
}

const Stat = ({ value, ...row }: ListRowProps & { value?: number | null }) => (
  <ListRow {...row} right={<Txt kind="h1">{amount(value)}</Txt>} />
);

const Figures = ({ fin: { deposit, loyalty } }: { fin: MemberFinance }) => (
  <Panel flush>
    <Stat
      icon="wallet"
      color={BLUE}
      title="Личный счёт"
      sub={(deposit ?? 0) > 0 ? 'предоплата, списывается за услуги' : 'пополняется в клубе'}
      value={deposit}
    />
    <Stat divided icon="star" color={C.gold} title="Бонусы карты" sub="«Карта клуба»" value={loyalty} />
  </Panel>
);

const Visits = ({ days }: { days: VisitDay[] }) =>
  days.length ? (
    days.map((day, i) => (
      <FadeInUp key={day.date} delay={Math.min(320, 200 + 30 * i)}>
        <DayGroup day={day} />
      </FadeInUp>
    ))
  ) : (
    <Panel>
      <Txt kind="note" center>
        За выбранный период визитов не было
      </Txt>
    </Panel>
  );

const Middle = ({ children }: { children: ReactNode }) => (
  <Column grow gap={12} style={styles.middle}>
    {children}
  </Column>
);

export function FinanceScreen() {
  const [period, setPeriod] = useState<Period>('month');
  const query = useApi<MemberFinance>(apiPath`/me/finance?period=${period}`, {
    onFocus: false,
    keepPrevious: true,
  });
  const { data: fin, error } = query;

  function content() {
    if (error || (fin && fin.enabled !== true)) {
      return (
        <Middle>
          <Icon name="cloud-offline-outline" size={42} color={C.mu2} />
          <Txt color={C.mu} center>
            {error ? (error as Error).message : 'Данные проката сейчас недоступны'}
          </Txt>
        </Middle>
      );
    }
    if (!fin) {
      return (
        <Middle>
          <Spinner />
        </Middle>
      );
    }
    return (
      // A failed pull needs no toast: its message takes the account's place.
      <ScreenScroll onRefresh={() => query.refresh().catch(() => {})}>
        <FadeInUp>
          <BalanceCard balance={balanceOf(fin)} />
        </FadeInUp>
        <StorageCalendar storage={fin.storage} />
        <FadeInUp delay={140}>
          <Figures fin={fin} />
        </FadeInUp>
        <SectionTitle right={<ChipRow inset={0} items={PERIODS} value={period} onChange={setPeriod} />}>
          ВИЗИТЫ
        </SectionTitle>
        {query.loading && !query.refreshing ? (
          <Spinner style={styles.waiting} />
        ) : (
          <Visits days={listOf(fin.days)} />
        )}
        <Txt kind="note">
          Данные из системы учёта проката «{fin.source}», обновлены {dayAndTime(fin.syncedAt)}. Оплата
          учитывается по визиту целиком: «частично» — часть суммы визита уже внесена. Расхождения — к
          администратору клуба.
        </Txt>
      </ScreenScroll>
    );
  }

  return (
    <Screen title={RENTAL_VENUE_NAME} fallback="/teams">
      {content()}
    </Screen>
  );
}

const styles = StyleSheet.create({
  balance: { padding: 18 },
  middle: { alignItems: 'center', justifyContent: 'center', padding: 32 },
  waiting: { paddingVertical: 48 },
});
