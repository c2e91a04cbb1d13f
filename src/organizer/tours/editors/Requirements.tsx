/*
 * Lists what is required of participants and lets the organiser add or remove entries, handing
 * `edit` a new array for either change.
 */
import { IconButton } from '@/ui/controls/IconButton';
import { Card } from '@/ui/form';
import { Row } from '@/ui/layout';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type EditorProps } from './form';
import { AddRow, without } from './lists';

/**
 * Removal goes by position, so of two equal labels just the pressed one disappears. A new entry
 * takes its id from the clock in milliseconds and its label from `AddRow`, already trimmed and not
 * empty.
 */
export const Requirements = ({ form: { requirements }, edit }: EditorProps) => (
  <Card title="Требования к участникам">
    {requirements.map(({ label }, at) => (
      <Row key={at} style={{ marginBottom: 4 }}>
        <Txt grow>• {label}</Txt>
        <IconButton
          bare
          icon="close"
          color={C.mu}
          label={`Убрать требование «${label}»`}
          onPress={() => edit({ requirements: without(requirements, at) })}
        />
      </Row>
    ))}
    <AddRow
      placeholder="Опыт от года, своя экипировка…"
      label="Добавить требование"
      onAdd={(label) => edit({ requirements: [...requirements, { id: `r_${Date.now()}`, label }] })}
    />
  </Card>
);
