import { type Id, sameId } from '@/core/api/record';
import { Chips } from '@/ui/form';
import { C } from '@/ui/theme';

import { type MaintenanceReminder } from '../records';

type WorkChipsProps = {
  works: readonly MaintenanceReminder[];
  /** In the order in which they were ticked. */
  ticked: readonly Id[];
  onChange: (ticked: Id[]) => void;
};

/** A vehicle's works, to be ticked. */
export const WorkChips = ({ works, ticked, onChange }: WorkChipsProps) => (
  <Chips
    multi
    ticks
    accent={C.grn}
    items={works.map(({ id, title }) => ({ key: String(id), label: title ?? '' }))}
    value={ticked.map(String)}
    // Keys are texts, but an id goes back to the server as it came.
    onChange={(keys) => onChange(keys.map((key) => works.find(({ id }) => sameId(id, key))?.id ?? key))}
  />
);
