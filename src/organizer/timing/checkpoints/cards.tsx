import { type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { dial } from '@/core/links/links';
import { formatPhone } from '@/core/text/phone';
import { isPlaced } from '@/geo/place';
import { type Marshal } from '@/race/course/records';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { Dot } from '@/ui/Dot';
import { Column, Panel, Row } from '@/ui/layout';
import { IconTile } from '@/ui/ListRow';
import { Avatar } from '@/ui/media/Avatar';
import { Pill } from '@/ui/Pill';
import { C, HUE } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { edged, NumberBox } from '../parts';
import { type CoursePoint, marshalOf } from './points';

type PointActions = { onEdit: () => void; onSetMarshal: () => void };

/** With a call button, and the caller's own behind it. */
export const MarshalLine = ({ marshal, children }: { marshal: Marshal; children: ReactNode }) => (
  <Row>
    <Avatar name={marshal.name} />
    <Column grow gap={0}>
      <Txt weight="700" lines={1}>
        {marshal.name || 'Без имени'}
      </Txt>
      <Txt kind="caption" color={C.mu2}>
        {formatPhone(marshal.phone)}
      </Txt>
    </Column>
    {marshal.phone ? (
      <IconButton icon="call" label="Позвонить" color={HUE.green} onPress={() => dial(marshal.phone!)} />
    ) : null}
    {children}
  </Row>
);

type PointCardProps = PointActions & {
  cp: CoursePoint;
  tile: ReactNode;
  title: string;
  color: string;
  tags?: ReactNode;
  children?: ReactNode;
};

function PointCard({ cp, tile, title, color, tags, onEdit, onSetMarshal, children }: PointCardProps) {
  const marshal = marshalOf(cp);
  return (
    <Panel role="group" aria-label={title} style={edged(color)}>
      <Row>
        {tile}
        <Column grow gap={0}>
          <Txt kind="h2" weight="800" lines={1}>
            {title}
          </Txt>
          {isPlaced(cp) ? (
            <Txt kind="caption" color={C.mu2} allowFontScaling={false} style={styles.coordinates}>
              {Number(cp.lat).toFixed(5)}, {Number(cp.lng).toFixed(5)}
            </Txt>
          ) : null}
        </Column>
        {isPlaced(cp) ? (
          <Pill small icon="ellipse" label="GPS" color={HUE.green} />
        ) : (
          <Pill small icon="warning" label="Нет GPS" color={C.gold} />
        )}
        <IconButton icon="pencil" label="Редактировать" color={C.mu} onPress={onEdit} />
      </Row>
      {tags}
      <View style={styles.divider} />
      {marshal ? (
        <MarshalLine marshal={marshal}>
          <IconButton icon="pencil" label="Редактировать" color={C.mu} onPress={onSetMarshal} />
        </MarshalLine>
      ) : (
        <Button
          look="tinted"
          color={C.gold}
          icon="person-add-outline"
          label="Назначить маршала"
          onPress={onSetMarshal}
        />
      )}
      {children}
    </Panel>
  );
}

const ENDS = { START: { title: 'СТАРТ', icon: 'play' }, FINISH: { title: 'ФИНИШ', icon: 'flag' } } as const;
export type End = keyof typeof ENDS;

/** The start or the finish. */
export function GlobalPointBlock({ cp, type, ...actions }: PointActions & { cp?: CoursePoint; type: End }) {
  const { title, icon } = ENDS[type];
  const tile = <IconTile icon={icon} color={HUE.green} size={40} />;
  if (cp) return <PointCard cp={cp} tile={tile} title={title} color={HUE.green} {...actions} />;
  return (
    <Panel role="group" aria-label={title} style={styles.unset}>
      <Row>
        {tile}
        <Column grow gap={0}>
          <Txt kind="h2" weight="800">
            {title}
          </Txt>
          <Txt kind="caption" color={C.mu2}>
            Точка не настроена
          </Txt>
        </Column>
        <Button look="tinted" color={HUE.green} label="Настроить" onPress={actions.onEdit} />
      </Row>
    </Panel>
  );
}

/** How a checkpoint is told from the others. */
export type CpLook = { number?: number | null; title: string; color: string; tags?: ReactNode };

type CpCardProps = PointActions &
  CpLook & {
    cp: CoursePoint;
    idx: number;
    total: number;
    onDelete: () => void;
    onMove: (step: -1 | 1) => void;
  };

export const CpCard = ({ number, idx, total, onDelete, onMove, ...card }: CpCardProps) => (
  <PointCard {...card} tile={<NumberBox number={number} color={card.color} />}>
    <Row>
      {([-1, 1] as const).map((step) => {
        const isAtEnd = idx + step < 0 || idx + step >= total;
        return (
          <IconButton
            key={step}
            icon={step < 0 ? 'arrow-up' : 'arrow-down'}
            label={step < 0 ? 'Свернуть' : 'Развернуть'}
            disabled={isAtEnd}
            style={isAtEnd && styles.dimmed}
            onPress={() => onMove(step)}
          />
        );
      })}
      <IconButton icon="trash-outline" label="Удалить" color={C.red} style={styles.far} onPress={onDelete} />
    </Row>
  </PointCard>
);

/** The line from one point to the next, with the button that adds one. */
export const RouteConnector = ({ label = '', onAdd }: { label?: string; onAdd?: () => void }) => (
  <View style={styles.connector}>
    <View style={styles.line} />
    {onAdd ? (
      <>
        <Button look="tinted" icon="add" label={label} onPress={onAdd} />
        <View style={styles.line} />
      </>
    ) : (
      <Dot color={C.mu3} />
    )}
  </View>
);

const styles = StyleSheet.create({
  coordinates: { fontFamily: 'monospace', fontSize: 11 },
  divider: { height: 1, backgroundColor: C.brd },
  unset: { borderStyle: 'dashed', borderColor: HUE.green + '88' },
  dimmed: { opacity: 0.3 },
  far: { marginLeft: 'auto' },
  connector: { alignItems: 'center' },
  line: { width: 2, height: 16, backgroundColor: C.brd2 },
});
