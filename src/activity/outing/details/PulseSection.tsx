/*
 * Shows how a ride's time is split between heart-rate zones, or explains why there is no pulse.
 * With zones it draws a bar and a legend from the same list of shares. Without them, a ride from
 * an outside source gets the consent card, which hides itself while consent is loading or once it
 * is granted. In the remaining cases nothing is drawn.
 */
import { StyleSheet, View } from 'react-native';

import { ensureHealthConsent, useHealthConsent } from '@/profile/consents/health';
import { Button } from '@/ui/controls/Button';
import { Icon } from '@/ui/Icon';
import { Panel, Row } from '@/ui/layout';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type OutingRecord } from '../../records';
import { HR_ZONES } from '../../stats/scales';
import { type Analysis } from '../analysis';
import { Legend } from '../Legend';
import { Remark, SectionHead } from './Section';

/**
 * Compared with the rounded percent, so 4.5% becomes 5 and is listed while 4.4% is not. A zone
 * below it still has its piece in the bar.
 */
const LEAST_LISTED_PERCENT = 5;

export function PulseSection({ record, analysis }: { record: OutingRecord; analysis: Analysis }) {
  const { source, hrSource } = record;
  const { zones, stats } = analysis;
  // An empty source, `APP` and `SEED` give no card at all: the consent text speaks of watches and
  // files, which does not fit them.
  if (!zones) return source && source !== 'APP' && source !== 'SEED' ? <PulseNotKept /> : null;

  // The index pairs each zone with its seconds, so empty zones may be filtered out after the
  // mapping, not before. With 600 s of 2400 s a zone gets 25%. Percents are rounded one by one and
  // may not add up to 100; the bar uses the raw seconds instead.
  const shares = HR_ZONES.map(({ color, label }, i) => {
    const seconds = zones.secs[i]!;
    const percent = Math.round((seconds / zones.total) * 100);
    return { color, seconds, percent, label: `${label} ${percent}%` };
  }).filter(({ seconds }) => seconds > 0);
  return (
    <Panel>
      <SectionHead title={zones.byAge ? 'Пульс' : 'Пульс · зоны от максимума заезда'}>
        <Txt kind="caption" color={C.mu}>
          <Txt kind="caption" color={C.red}>{`ср ${stats.avgHr}`}</Txt>
          {`   макс ${stats.maxHr} уд/мин`}
        </Txt>
      </SectionHead>
      <View style={styles.bar}>
        {shares.map(({ color, seconds }) => (
          <View key={color} style={{ flex: seconds, backgroundColor: color }} />
        ))}
      </View>
      <Legend entries={shares.filter(({ percent }) => percent >= LEAST_LISTED_PERCENT)} />
      <Remark>
        {hrSource === 'watch' &&
          (source === 'APP'
            ? 'Пульс записан часами и наложен на трек телефона.'
            : 'Трек и пульс записаны часами.')}
      </Remark>
      <Remark>
        {!zones.byAge && 'Укажите дату рождения в профиле — посчитаем зоны от вашего максимума'}
      </Remark>
    </Panel>
  );
}

/** Why a ride from a watch or a file has no pulse, while the rider has not allowed to keep it. */
function PulseNotKept() {
  const { state, granted, loading } = useHealthConsent();
  // Waiting for the consent state keeps the card from flashing up for a rider who has already
  // agreed.
  if (loading || granted) return null;
  // An explicit `false` means the rider refused; a missing state or answer gets the wording for
  // someone who has not decided.
  const reason =
    state?.granted === false
      ? 'Сохранение пульса у вас отключено — с часов и из файлов он не записывается. '
      : 'Пульс — сведения о здоровье, он сохраняется только с отдельного согласия. ';
  return (
    <Panel>
      <Row>
        <Icon name="heart-dislike-outline" size={18} color={C.red} />
        <Txt weight="700">Пульс не сохранён</Txt>
      </Row>
      <Txt kind="bodySm" color={C.mu}>
        {reason}Разрешите — следующие поездки будут с пульсом; эту можно дополнить импортом файла из Garmin
        Connect.
      </Txt>
      <Button
        look="tinted"
        label="Разрешить"
        spoken="Разрешить сохранение пульса"
        onPress={() => ensureHealthConsent('settings', { force: true })}
      />
    </Panel>
  );
}

/**
 * In a row, a flex equal to the seconds becomes the piece's share of the width, and the hidden
 * overflow rounds the outer pieces.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: 'row', height: 10, borderRadius: 5, overflow: 'hidden' },
});
