import { Column } from '@/ui/layout';
import { ScreenScroll } from '@/ui/screen';
import { HUE } from '@/ui/theme';

import { type Course } from '../course';
import { CpCard, type CpLook, type End, GlobalPointBlock, RouteConnector } from './cards';
import { type CoursePoint } from './points';
import { Readiness, type ReadinessRow } from './Readiness';

type CourseColumnProps<Point> = {
  course: Course<Point>;
  lookOf: (cp: Point, idx: number) => CpLook;
  rowOf: (cp: Point, idx: number) => Omit<ReadinessRow, 'point'>;
  addLabel: string;
  cpsLabel: string;
  onCreate: (type: End) => void;
  onAdd: () => void;
  onEdit: (point: Point) => void;
  onSetMarshal: (point: Point) => void;
  onDelete: (cp: Point) => void;
  onMove: (idx: number, step: -1 | 1) => void;
};

/** A course from its start to its finish, of a race day or of a qualification. */
export function CourseColumn<Point extends CoursePoint>(props: CourseColumnProps<Point>) {
  const { course, lookOf, rowOf, addLabel, cpsLabel, onEdit, onSetMarshal } = props;
  const { start, cps, finish } = course;
  const end = (type: End, point?: Point) => (
    <GlobalPointBlock
      type={type}
      cp={point}
      onEdit={() => (point ? onEdit(point) : props.onCreate(type))}
      onSetMarshal={() => point && onSetMarshal(point)}
    />
  );
  return (
    <ScreenScroll gap={0}>
      {end('START', start)}
      {cps.length ? <RouteConnector /> : null}
      <Column gap={10}>
        {cps.map((cp, idx) => (
          <CpCard
            key={cp.id}
            {...lookOf(cp, idx)}
            cp={cp}
            idx={idx}
            total={cps.length}
            onEdit={() => onEdit(cp)}
            onSetMarshal={() => onSetMarshal(cp)}
            onDelete={() => props.onDelete(cp)}
            onMove={(step) => props.onMove(idx, step)}
          />
        ))}
      </Column>
      <RouteConnector label={addLabel} onAdd={props.onAdd} />
      {end('FINISH', finish)}
      <Readiness
        cpsLabel={cpsLabel}
        rows={[
          { label: 'Старт', color: HUE.green, point: start },
          ...cps.map((point, idx) => ({ ...rowOf(point, idx), point })),
          { label: 'Финиш', color: HUE.green, point: finish },
        ]}
      />
    </ScreenScroll>
  );
}
