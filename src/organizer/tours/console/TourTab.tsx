import { Button } from '@/ui/controls/Button';
import { Panel } from '@/ui/layout';
import { Txt } from '@/ui/Txt';

import { type SubTab } from './standing';
import { type Saving } from './useSaving';
import { type Tour } from './useTour';
import { Basics } from '../editors/Basics';
import { Program } from '../editors/Program';
import { Services } from '../editors/Services';
import { Showcase } from '../editors/Showcase';
import { WARN } from '../frame/look';
import { SubTabs } from '../frame/tabs';
import { Rooming } from '../rooming/Rooming';

const SUB_TABS = [
  { key: 'program', label: 'Программа' },
  { key: 'services', label: 'Цены и услуги' },
  { key: 'showcase', label: 'Витрина' },
  { key: 'basics', label: 'Основное' },
  { key: 'rooming', label: 'Расселение' },
  { key: 'terms', label: 'Условия' },
] as const;

type TourTabProps = { tour: Tour; saving: Saving; sub: SubTab; onSub: (sub: SubTab) => void };

/** The sub-tabs and their panes, but for the terms: the console keeps those. */
export function TourTab({ tour, saving, sub, onSub }: TourTabProps) {
  const { id, data, form, dirty, desk, outdated } = tour;
  const editor = { form, edit: desk.edit };
  return (
    <>
      <SubTabs tabs={SUB_TABS} value={sub} onChange={onSub} />
      {sub === 'program' && <Program {...editor} onEditDates={() => onSub('basics')} />}
      {sub === 'services' && !dirty && outdated.length > 0 && (
        <Panel style={{ marginBottom: 12, borderColor: WARN + '88' }}>
          <Txt>Заявок со старыми ценами тура или доп. услуг: {outdated.length}</Txt>
          <Button
            look="tinted"
            label="Пересчитать заявки по новым ценам"
            color={WARN}
            onPress={() => saving.setRepricing(true)}
          />
        </Panel>
      )}
      {sub === 'services' && <Services {...editor} taken={data.event.extraTaken ?? {}} />}
      {sub === 'showcase' && <Showcase {...editor} eventId={id} />}
      {sub === 'basics' && (
        <Basics
          {...editor}
          errors={saving.errors}
          clear={saving.clear}
          setTzAuto={(tzAuto) => desk.amend({ tzAuto })}
        />
      )}
      {sub === 'rooming' && <Rooming eventId={id} date={form.date} />}
    </>
  );
}
