import { listOf } from '@/core/api/record';
import { Button } from '@/ui/controls/Button';
import { Dot } from '@/ui/Dot';
import { Column, Panel, Row } from '@/ui/layout';
import { C, HUE, readable } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { NumberBox } from '../parts';
import { issueLook, riderFacts } from './audit';
import { type MarksAuditIssue, type MarksAuditItem } from './records';

type AuditCardProps = {
  rider: MarksAuditItem;
  /** The instants whose corrections are running. */
  busy: readonly unknown[];
  onAccept: (rider: MarksAuditItem, issue: MarksAuditIssue) => void;
  onMove: (rider: MarksAuditItem, issue: MarksAuditIssue) => void;
};

export function AuditCard({ rider, busy, onAccept, onMove }: AuditCardProps) {
  const issues = listOf(rider.issues);

  function renderIssue(issue: MarksAuditIssue, place: number) {
    const { label, color, detail } = issueLook(issue);
    return (
      <Row key={place}>
        <Dot color={color} />
        <Column grow gap={0}>
          <Txt kind="bodySm" weight="700" color={readable(color)}>
            {label}
          </Txt>
          <Txt kind="caption" color={C.mu}>
            {detail}
          </Txt>
        </Column>
        {issue.kind === 'PASS_NO_MARK' ? (
          <Button
            small
            label="Добавить"
            busy={busy.includes(issue.gpsAt)}
            onPress={() => onAccept(rider, issue)}
          />
        ) : issue.kind === 'SHIFT' ? (
          <Button
            small
            look="tinted"
            color={C.gold}
            label="По GPS"
            busy={busy.includes(issue.markAt)}
            onPress={() => onMove(rider, issue)}
          />
        ) : null}
      </Row>
    );
  }

  return (
    <Panel role="group" aria-label={rider.riderName ?? undefined}>
      <Row gap={12}>
        <NumberBox number={rider.startNumber} />
        <Column grow gap={2}>
          <Txt kind="h2" lines={1}>
            {rider.riderName}
          </Txt>
          <Txt kind="caption" color={C.mu2}>
            {riderFacts(rider)}
          </Txt>
        </Column>
      </Row>
      {!rider.noData && issues.length ? (
        issues.map(renderIssue)
      ) : (
        <Txt kind="bodySm" color={rider.noData ? C.mu : HUE.green}>
          {rider.noData ? 'Нет трека за гонку — сверить нельзя' : 'Отметки совпадают с GPS'}
        </Txt>
      )}
    </Panel>
  );
}
