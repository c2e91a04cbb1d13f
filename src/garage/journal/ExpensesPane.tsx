import { StyleSheet } from 'react-native';

import { Bar } from '@/ui/Bar';
import { Button } from '@/ui/controls/Button';
import { Icon, type IconName } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { fmtHours, rub } from '../format';
import { type Expenses } from '../records';
import { categoryShares, monthShares } from './expenses';

const MONTH_COLOR = '#3b82f6';

const Caption = ({ children }: { children: string }) => (
  <Txt kind="label" color={C.mu2}>
    {children}
  </Txt>
);

const Figure = ({ caption, value }: { caption: string; value: string }) => (
  <Column grow gap={4}>
    <Caption>{caption}</Caption>
    <Txt kind="h1" style={T.text.num}>
      {value}
    </Txt>
  </Column>
);

type ShareProps = {
  label: string;
  total?: number | null;
  percent: number;
  color: string;
  icon?: IconName;
  showsPercent?: boolean;
};

const Share = ({ label, total, percent, color, icon, showsPercent }: ShareProps) => (
  <Column gap={5}>
    <Row>
      {icon ? <Icon name={icon} size={15} color={color} /> : null}
      <Txt kind="bodySm" lines={1} grow>
        {label}
      </Txt>
      <Txt kind="bodySm" weight="700" style={T.text.num}>
        {rub(total)}
      </Txt>
    </Row>
    <Row>
      <Bar share={percent / 100} label={label} color={color} height={5} style={styles.bar} />
      {showsPercent ? (
        <Txt kind="caption" color={C.mu2} style={[T.text.num, styles.percent]}>
          {percent}%
        </Txt>
      ) : null}
    </Row>
  </Column>
);

type ExpensesPaneProps = { expenses: Expenses; hours: number; onAddRecord: () => void };

export function ExpensesPane({ expenses, hours, onAddRecord }: ExpensesPaneProps) {
  const categories = categoryShares(expenses);
  const months = monthShares(expenses);
  if (!categories.length) {
    return (
      <Panel>
        <Icon name="wallet-outline" size={34} color={C.mu2} style={styles.wallet} />
        <Txt kind="h2" center>
          Расходов пока нет
        </Txt>
        <Txt kind="bodySm" color={C.mu} center>
          Укажите стоимость в записи об обслуживании — расходы и стоимость моточаса посчитаются автоматически.
        </Txt>
        <Button look="tinted" label="Добавить запись об обслуживании" onPress={onAddRecord} />
      </Panel>
    );
  }
  return (
    <Column gap={12}>
      <Panel gap={4}>
        <Caption>Всего вложено</Caption>
        <Txt kind="display" style={T.text.num}>
          {rub(expenses.total)}
        </Txt>
        <Row style={styles.figures}>
          <Figure caption="Моточасы" value={fmtHours(hours)} />
          <Figure caption="Стоимость моточаса" value={hours > 0 ? rub(expenses.costPerHour) : '—'} />
        </Row>
      </Panel>
      <Panel>
        <Caption>По категориям</Caption>
        {categories.map((category, i) => (
          <Share key={i} {...category} showsPercent />
        ))}
      </Panel>
      {months.length > 0 ? (
        <Panel gap={12}>
          <Caption>По месяцам</Caption>
          {months.map((month, i) => (
            <Share key={i} {...month} color={MONTH_COLOR} />
          ))}
        </Panel>
      ) : null}
    </Column>
  );
}

const styles = StyleSheet.create({
  wallet: { alignSelf: 'center', marginTop: 6 },
  figures: { marginTop: 8, paddingTop: 12, borderTopWidth: 1, borderTopColor: C.brd },
  bar: { flex: 1 },
  percent: { minWidth: 36, textAlign: 'right' },
});
