import { type ReactNode, useState } from 'react';

import { DateField, DescriptionField, FieldError, Row2, TextField, VenueField } from '@/ui/form';

import { HALF, WhereField } from './fields';
import { type Errors, type Merge, type Where } from './form';

type Values = Where & Record<'title' | 'venue' | 'date' | 'description', string>;

type GeneralFieldsProps = {
  v: Values;
  set: Merge<Values>;
  errors: Errors;
  clear: (field: string) => void;
  accent?: string;
  title: { label: string; placeholder: string };
  venue: { label?: string; placeholder: string; mapLabel?: string };
  descriptionExample: string;
  onPickMap: () => void;
  keepsZone?: boolean;
  minimumDate?: Date;
  /** In place of storing the date alone. */
  onDate?: (date: string) => void;
  besideDate: ReactNode;
  /** Between the date and the description. */
  children: ReactNode;
};

/** What a race and a tour begin with: a name, a place, a date, a few words. */
export function GeneralFields(props: GeneralFieldsProps) {
  const { v, set, errors, clear, accent, onDate = (date) => set({ date }) } = props;
  const [showDescription, setShowDescription] = useState(v.description !== '');
  return (
    <>
      <TextField
        {...props.title}
        error={errors.title}
        value={v.title}
        onChangeText={(title) => {
          set({ title });
          clear('title');
        }}
      />
      <VenueField
        {...props.venue}
        accent={accent}
        value={v.venue}
        location={v.location}
        onChangeText={(venue) => set({ venue })}
        onPickMap={props.onPickMap}
      />
      <WhereField keepsZone={props.keepsZone} v={v} set={set} error={errors.city} clear={clear} />
      <Row2>
        <DateField
          label="Дата начала *"
          style={HALF}
          accent={accent}
          minimumDate={props.minimumDate}
          error={errors.date}
          value={v.date}
          onChange={(date) => {
            onDate(date);
            clear('date');
          }}
        />
        {props.besideDate}
      </Row2>
      <FieldError text={errors.date} />
      {props.children}
      <DescriptionField
        placeholder={props.descriptionExample}
        value={v.description}
        show={showDescription}
        setShow={setShowDescription}
        onChangeText={(description) => set({ description })}
      />
    </>
  );
}
