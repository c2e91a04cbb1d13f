/*
 * Edits the city as an inline text field and offers matching names under it while the rider types.
 * Pressing an offer commits that full name at once instead of the typed text.
 */
import { type ViewProps } from 'react-native';

import { Button } from '@/ui/controls/Button';
import { Row } from '@/ui/layout';

import { findCity, suggestCities } from './cities';
import { InlineField } from './InlineField';
import { useFieldSave } from './useFieldSave';

// In a browser a press would first take the focus from the input, and so save the half-typed name.
const keepsFocus = { onMouseDown: (event: Event) => event.preventDefault() } as ViewProps;

export function CityField({ value }: { value: string }) {
  const edit = useFieldSave({ field: 'city', value });
  const typed = edit.input.value;
  // Once the text is itself a known city, the offers disappear. Otherwise suggestCities is asked
  // with a limit of 4.
  const offered = findCity(typed) ? [] : suggestCities(typed, 4);
  return (
    <InlineField
      icon="location-outline"
      label="Город"
      placeholder="Город…"
      emptyLabel="Введите город"
      value={value}
      edit={edit}
    >
      {offered.length ? (
        <Row
          wrap
          {...keepsFocus}
          style={{ paddingLeft: 46, paddingRight: 16, paddingTop: 4, paddingBottom: 12 }}
        >
          {offered.map(({ name }) => (
            <Button key={name} small look="plain" label={name} onPress={() => edit.commit(name)} />
          ))}
        </Row>
      ) : null}
    </InlineField>
  );
}
