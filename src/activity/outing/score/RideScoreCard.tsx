/*
 * Shows a ride's technicality and pace marks, with comparison bars, the kilometre strip, the time
 * tape and the stop figures. The score arrives ready from the server; this card picks its parts,
 * fills gaps with dashes or empty lists and leaves the drawing to `bars`. The strip and the stop
 * chips share `kmSel` and `onKm`, so a kilometre chosen in one is marked in the other.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { listOf } from '@/core/api/record';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { Panel, Row } from '@/ui/layout';
import { openInfo } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type RideScore } from '../../records';
import { Stats } from '../details/figures';
import { Remark } from '../details/Section';
import { Compare, type KmChoice, KmStrip, PACE_COLOR, Tape } from './bars';
import { compareRows, HOW_IT_COUNTS, overlapNote, tapeLength, techNote, unscoredNote } from './score';

type RideScoreCardProps = KmChoice & {
  /** Absent when the server scores no such rides, null while it is at it. */
  score?: RideScore | null;
  /**
   * Passed on to both comparisons.
   */
  date?: string | null;
};

const explain = () => openInfo({ title: 'Как считается', body: HOW_IT_COUNTS });

/** The server's two marks for a ride: how hard the track was, and how steadily it was ridden. */
export default memo(function RideScoreCard({ score, date, kmSel, onKm }: RideScoreCardProps) {
  // Undefined and a ride marked "короткий" hide the card altogether. Null goes past this line,
  // since `score?.` then gives undefined, and reaches the short panel below.
  if (score === undefined || score?.нет === 'короткий') return null;
  const note = unscoredNote(score);
  // Testing `score` as well as the note lets the rest of the function rely on a score being there.
  if (!score || note) {
    return (
      <Panel gap={4}>
        <Head title="Оценка заезда" onInfo={explain} />
        <Remark>{note}</Remark>
      </Panel>
    );
  }

  // The empty object stands in for missing details, so each tile falls back to a dash. The tiles
  // test for null and undefined and not for falsiness, so zero stops an hour still reads "0".
  const { вДвиженииПроц: moving, безОстановкиМин: longest, остановокВЧас: stops } = score.темпДетали ?? {};
  return (
    <Panel>
      <Head title="Техничность · сложность трассы" meta="из 10" onInfo={explain} />
      <Compare rows={compareRows(score, 'техничность', date)} hue={C.acc} />
      <KmStrip byKm={listOf(score.поКм)} kmSel={kmSel} onKm={onKm} />
      <Txt kind="bodySm" color={C.mu}>
        {techNote(score)}
      </Txt>
      <View style={styles.rule} />
      <Head title="Темп · движение без остановок" meta={tapeLength(score)} />
      <Compare rows={compareRows(score, 'темп', date)} hue={PACE_COLOR} />
      <Tape pieces={listOf(score.лента?.части)} movingPercent={moving} />
      <Stats
        tiles={[
          { val: moving == null ? '—' : `${moving} %`, lbl: 'в движении' },
          { val: longest == null ? '—' : `${longest} мин`, lbl: 'без остановки, макс.' },
          { val: String(stops ?? '—'), lbl: 'остановок в час' },
        ]}
      />
      <StopChips kms={listOf(score.чащеВсегоСтоялКм)} kmSel={kmSel} onKm={onKm} />
      <Remark>{overlapNote(score)}</Remark>
      <Remark>
        {score.сравнение?.другие && '«Другие райдеры» — медиана по заездам на этом месте, без имён.'}
      </Remark>
    </Panel>
  );
});

/**
 * `meta` goes through `Remark`, which draws nothing when it is absent. The button is 36 high, but
 * its margins of -9 above and below leave it 18 in the row, so the heading does not grow taller.
 */
const Head = ({ title, meta, onInfo }: { title: string; meta?: string; onInfo?: () => void }) => (
  <Row gap={4}>
    <Txt role="heading" kind="bodySm" weight="800" grow>
      {title}
    </Txt>
    <Remark>{meta}</Remark>
    {onInfo ? (
      <IconButton
        bare
        size={36}
        icon="help-circle-outline"
        color={C.mu}
        label="Как считается оценка заезда"
        onPress={onInfo}
        style={styles.info}
      />
    ) : null}
  </Row>
);

/**
 * Gives nothing for an empty list, so the caption never stands alone. The chosen chip stays
 * pressable: it sends the same kilometre again, which `selectKm` in the look takes as a return to
 * the whole ride, and its spoken label changes to say so.
 */
const StopChips = ({ kms, kmSel, onKm }: KmChoice & { kms: number[] }) =>
  kms.length ? (
    <Row wrap>
      <Remark>Частые остановки</Remark>
      {kms.map((km) => (
        <Button
          key={km}
          small
          look={km === kmSel ? 'filled' : 'plain'}
          label={`${km} км`}
          spoken={km === kmSel ? 'Показать весь трек' : `Показать ${km}-й километр на карте`}
          selected={km === kmSel}
          onPress={() => onKm(km)}
        />
      ))}
    </Row>
  ) : null;

const styles = StyleSheet.create({
  rule: { height: 1, marginVertical: 4, backgroundColor: C.brd },
  info: { marginVertical: -9, marginRight: -9 },
});
