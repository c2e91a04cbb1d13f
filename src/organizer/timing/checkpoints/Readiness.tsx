import { plural } from '@/core/text/numbers';
import { isPlaced } from '@/geo/place';
import { Dot } from '@/ui/Dot';
import { Icon } from '@/ui/Icon';
import { Panel, Row } from '@/ui/layout';
import { MetricStrip } from '@/ui/lux';
import { Pill } from '@/ui/Pill';
import { C, HUE } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type CoursePoint, marshalOf } from './points';

/** The start and the finish have their rows before they exist. */
export type ReadinessRow = { label: string; color: string; point?: CoursePoint };

const Mark = ({ label, lit }: { label: string; lit: boolean }) => (
  <Pill small label={label} outlined={lit} color={lit ? HUE.green : C.mu3} />
);

/** What the course still lacks. */
export function Readiness({ rows, cpsLabel }: { rows: ReadinessRow[]; cpsLabel: string }) {
  const count = (has: (point?: CoursePoint) => unknown) => rows.filter(({ point }) => has(point)).length;
  const marshals = count(marshalOf);
  return (
    <Panel style={{ marginTop: 20 }}>
      <Txt role="heading" kind="label" color={C.mu}>
        Готовность маршрута
      </Txt>
      <MetricStrip
        items={[
          { label: cpsLabel, value: count((point) => point?.type === 'CP') },
          { label: 'с GPS', value: count(isPlaced) },
          { label: plural(marshals, 'маршал', 'маршала', 'маршалов'), value: marshals },
        ]}
        caps
      />
      {rows.map(({ label, color, point }, place) => {
        const [hasGps, hasMarshal] = [isPlaced(point), marshalOf(point) !== null];
        const isReady = hasGps && hasMarshal;
        const lacks = [!hasGps && 'нет GPS', !hasMarshal && 'нет маршала'].filter(Boolean).join(', ');
        return (
          <Row key={place} accessible aria-label={`${label}: ${lacks || 'готово'}`}>
            <Dot color={color} />
            <Txt kind="bodySm" lines={1} grow>
              {label}
            </Txt>
            <Mark label="GPS" lit={hasGps} />
            <Mark label="Маршал" lit={hasMarshal} />
            <Icon
              name={isReady ? 'checkmark-circle' : 'ellipse-outline'}
              color={isReady ? HUE.green : C.mu3}
            />
          </Row>
        );
      })}
    </Panel>
  );
}
