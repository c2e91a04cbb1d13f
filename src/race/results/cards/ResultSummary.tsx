/*
 * Draws the head of a rider's result: a plate with the start number and class, the headline with
 * the class line, and the effective time. When there are penalties, a sum below leads from the
 * clean time through each penalty to the total. The times come ready in the result and are only
 * formatted here. The place and the wording come from myResult.
 */
import { StyleSheet } from 'react-native';

import { listOf } from '@/core/api/record';
import { classColor, classLabel } from '@/events/classes';
import { type MyRaceResult } from '@/events/records/race';
import { Icon, type IconName } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { C, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { fmtRaceTime, medalOf, placeInk } from '../times';
import { classLine, headline, placeOf } from './myResult';

/**
 * Without a text the icon goes too, so a rider with a bike and no team gets one fact and no lone
 * flag. Long texts shrink to share the row and are held to one line.
 */
const Fact = ({ icon, text }: { icon: IconName; text?: string | null }) =>
  text ? (
    <Row gap={5} style={styles.fact}>
      <Icon name={icon} size={14} color={C.mu2} />
      <Txt kind="caption" color={C.mu} lines={1}>
        {text}
      </Txt>
    </Row>
  ) : null;

type SumLineProps = { label: string; time: string; icon?: IconName; color?: string; bold?: boolean };

/**
 * The label grows and pushes the time to the right edge, so the times of the sum stand under one
 * another. Bold sets both to 800; otherwise only the time has a weight of its own.
 */
const SumLine = ({ label, time, icon, color = C.mu, bold }: SumLineProps) => (
  <Row gap={6}>
    {icon ? <Icon name={icon} size={14} color={color} /> : null}
    <Txt kind="bodySm" color={color} weight={bold ? '800' : undefined} grow>
      {label}
    </Txt>
    <Txt kind="bodySm" color={color} weight={bold ? '800' : '600'} style={T.text.num}>
      {time}
    </Txt>
  </Row>
);

/** Number, place and time, and how the penalties have made that time. */
export function ResultSummary({ result, code }: { result: MyRaceResult; code?: string | null }) {
  // The class comes from the caller, not from the result, because the registration's class may
  // take precedence. The plate and the class line both follow it.
  const color = classColor(code);
  const label = classLabel(code);
  const place = placeOf(result);
  // medalOf only tells whether the place earns a medal; the colour drawn is that of placeInk. Null
  // leaves out the icon and gives the headline the ordinary text colour.
  const medal = medalOf(place) ? placeInk(place) : null;
  // An empty list leaves out both the note under the time and the whole sum.
  const penalties = listOf(result.penalties);
  // Nothing is added up in the sum: a clean time of 3600 s with a penalty of 60 s ends in a
  // matching total only if effectiveTimeSec came as 3660. A penalty's own reason goes before the
  // general word for its type.
  return (
    <>
      <Row gap={12}>
        <Column gap={0} style={[styles.plate, { borderColor: color }]}>
          <Txt kind="title" weight="900" color={readable(color)}>
            {result.startNumber ?? '—'}
          </Txt>
          <Txt kind="micro" color={readable(color)} lines={1}>
            {label.toUpperCase()}
          </Txt>
        </Column>
        <Column grow gap={2}>
          <Row gap={5}>
            {medal ? <Icon name="medal" size={18} color={medal} /> : null}
            <Txt kind="h1" color={medal ?? C.text}>
              {headline(result)}
            </Txt>
          </Row>
          <Txt kind="note" color={C.mu}>
            {classLine(result, label)}
          </Txt>
        </Column>
        <Column gap={0} style={styles.time}>
          <Txt kind="title" style={T.text.num}>
            {fmtRaceTime(result.effectiveTimeSec)}
          </Txt>
          {penalties.length ? (
            <Txt kind="micro" color={C.mu2}>
              со штрафами
            </Txt>
          ) : null}
        </Column>
      </Row>
      {result.bike || result.team ? (
        <Row gap={14}>
          <Fact icon="speedometer-outline" text={result.bike} />
          <Fact icon="flag-outline" text={result.team} />
        </Row>
      ) : null}
      {penalties.length ? (
        <Column gap={6} style={styles.sum}>
          <SumLine label="Чистое время" time={fmtRaceTime(result.totalTimeSec)} />
          {penalties.map(({ type, reason, penaltySec }, i) => (
            <SumLine
              key={i}
              icon={type === 'GPS' ? 'cut-outline' : 'alert-circle-outline'}
              color={readable(C.gold)}
              label={reason || (type === 'GPS' ? 'Срезка' : 'Штраф')}
              time={`+${fmtRaceTime(penaltySec)}`}
            />
          ))}
          <SumLine bold color={C.text} label="Итог" time={fmtRaceTime(result.effectiveTimeSec)} />
        </Column>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  plate: {
    minWidth: 62,
    maxWidth: 92,
    alignItems: 'center',
    padding: 6,
    borderRadius: T.radius.md,
    borderWidth: 2,
  },
  time: { alignItems: 'flex-end' },
  fact: { flexShrink: 1 },
  sum: { paddingTop: 10, borderTopWidth: 1, borderTopColor: C.brd },
});
