import { type ReactNode } from 'react';

import { Button } from '@/ui/controls/Button';
import { Dot } from '@/ui/Dot';
import { Column, Panel, Row } from '@/ui/layout';
import { Pill } from '@/ui/Pill';
import { C, HUE } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { edged } from './parts';

type TrackCardProps = {
  /** Who rides it. */
  label: string;
  color: string;
  name?: string | null;
  facts: (string | false | null | undefined)[];
  /** Only of a track that is there. */
  onShow?: () => void;
  onSave?: () => void;
  /** What can be done about it. */
  children: ReactNode;
};

/** The track of a class, or of the qualification. */
export const TrackCard = ({ label, color, name, facts, onShow, onSave, children }: TrackCardProps) => (
  <Panel role="group" aria-label={label} style={edged(color)}>
    <Row>
      <Dot color={color} />
      <Txt kind="h1" grow>
        {label}
      </Txt>
      {onShow ? <Pill icon="checkmark-circle" label="Трек загружен" color={HUE.green} /> : null}
    </Row>
    {name || facts.some(Boolean) ? (
      <Column gap={2}>
        {name ? <Txt weight="700">{name}</Txt> : null}
        {facts.map((fact) =>
          fact ? (
            <Txt key={fact} kind="caption" color={C.mu2}>
              {fact}
            </Txt>
          ) : null,
        )}
      </Column>
    ) : null}
    {onShow ? (
      <Row>
        <Button small grow look="plain" icon="map-outline" label="Показать на карте" onPress={onShow} />
        {onSave ? (
          <Button small grow look="plain" icon="download-outline" label="Сохранить GPX" onPress={onSave} />
        ) : null}
      </Row>
    ) : null}
    {children}
  </Panel>
);
