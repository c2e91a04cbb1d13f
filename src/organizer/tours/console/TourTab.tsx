import { Button } from '@/ui/controls/Button';
import { Kept } from '@/ui/Kept';
import { Panel } from '@/ui/layout';
import { Txt } from '@/ui/Txt';

import { Basics } from '../editors/Basics';
import { Program } from '../editors/Program';
import { Services } from '../editors/Services';
import { Showcase } from '../editors/Showcase';
import { WARN } from '../frame/look';
import { SubTabs } from '../frame/tabs';
import { Rooming } from '../rooming/Rooming';
import { type SubTab } from './standing';
import { Terms } from './Terms';
import { type Saving } from './useSaving';
import { type Tour } from './useTour';

const SUB_TABS = [
  { key: 'program', label: 'Программа' },
  { key: 'services', label: 'Цены и услуги' },
  { key: 'showcase', label: 'Витрина' },
  { key: 'basics', label: 'Основное' },
  { key: 'rooming', label: 'Расселение' },
  { key: 'terms', label: 'Условия' },
] as const;

type TourTabProps = {
  tour: Tour;
  saving: Saving;
  shown: boolean;
  sub: SubTab;
  onSub: (sub: SubTab) => void;
  onDuplicate: () => void;
  onShare: () => void;
};

/** The sub-tabs and their panes. Those where a line is typed before it is added are kept behind the others. */
export function TourTab({ tour, saving, shown, sub, onSub, onDuplicate, onShare }: TourTabProps) {
  const { id, data, form, dirty, desk, outdated } = tour;
  const editor = { form, edit: desk.edit };
  const isAt = (key: SubTab) => shown && sub === key;
  return (
    <>
      {shown && <SubTabs tabs={SUB_TABS} value={sub} onChange={onSub} />}
      {isAt('program') && <Program {...editor} onEditDates={() => onSub('basics')} />}
      {isAt('services') && !dirty && outdated.length > 0 && (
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
      <Kept shown={isAt('services')}>
        <Services {...editor} taken={data.event.extraTaken ?? {}} />
      </Kept>
      <Kept shown={isAt('showcase')}>
        <Showcase {...editor} eventId={id} />
      </Kept>
      {isAt('basics') && (
        <Basics
          {...editor}
          errors={saving.errors}
          clear={saving.clear}
          setTzAuto={(tzAuto) => desk.amend({ tzAuto })}
        />
      )}
      {isAt('rooming') && <Rooming eventId={id} date={form.date} />}
      <Kept shown={isAt('terms')}>
        <Terms tour={tour} onDuplicate={onDuplicate} onShare={onShare} />
      </Kept>
    </>
  );
}
