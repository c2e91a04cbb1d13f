/*
 * Edits where the guests stay: the hotel's name, description and photo, its room options and its
 * amenities. The hotel's own fields are read from `form.info.stay` and changed through `withStay`.
 * Room options are read from `form.options` instead, where each has an id, and are changed through
 * the functions that take that id. The two are joined again when the tour is saved. Uploads come
 * from the parent, so the photos here share its state.
 */
import { StyleSheet, View } from 'react-native';

import { listOf } from '@/core/api/record';
import { DashedRow } from '@/organizer/create/fields';
import { IconButton } from '@/ui/controls/IconButton';
import { Card, Field, fk, GrowInput, Label, TextField } from '@/ui/form';
import { Row } from '@/ui/layout';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ACC } from '../frame/look';
import { type EditorProps } from './form';
import { AddRow, ChipList, without } from './lists';
import { Photo, type PhotoUploads } from './photos';
import { withNewOption, withOption, withoutOption, withStay } from './showcaseEdits';

/**
 * Limits adding alone: at three options the button goes, and deleting one brings it back. Should a
 * tour already hold more, they are all still shown and can be edited.
 */
const MOST_OPTIONS = 3;

export function StayCard({ form, edit, uploads }: EditorProps & { uploads: PhotoUploads }) {
  // A tour without a stay reads as an empty object, so the fields below show as blank. This object
  // is not written to the form by itself.
  const stay = form.info.stay ?? {};
  const { options } = form;
  // The amenities are plain strings, removed by position, so equal entries do not disturb each
  // other.
  const amenities = listOf(stay.amenities);
  return (
    <Card title="Проживание">
      <TextField
        label="Название"
        placeholder="Отель «Кедровый берег» 4*"
        maxLength={80}
        value={stay.name ?? ''}
        onChangeText={(name) => edit(withStay({ name }))}
      />
      <Field label="Описание">
        <GrowInput
          aria-label="Описание"
          placeholder="На берегу озера. Завтрак 7:30–10:00, ужин 19:00–21:00. Заезд с 14:00, выезд до 12:00."
          minHeight={60}
          maxLength={400}
          style={fk.inp}
          value={stay.about ?? ''}
          onChangeText={(about) => edit(withStay({ about }))}
        />
      </Field>
      <Label>Фото</Label>
      <Photo
        uploads={uploads}
        slot="stay"
        label="Добавить фото отеля"
        url={stay.photo}
        onUrl={(photo) => edit(withStay({ photo }))}
      />

      <Label>Варианты размещения</Label>
      {options.map((option, at) => {
        // The id is the key, the photo's slot and the target of every edit, while the position
        // gives just the visible number. After the first of three is deleted, the second is headed
        // "Вариант 1" but keeps its id, so a photo still uploading for it lands in the right
        // option.
        const { id } = option;
        // These inputs have no visible label, so the placeholder is also what a screen reader
        // speaks.
        const text = (field: 'title' | 'text' | 'price', maxLength: number, placeholder: string) => ({
          maxLength,
          placeholder,
          'aria-label': placeholder,
          value: option[field] ?? '',
          // Names the option by id rather than by position, so the text stays with its option when
          // one before it is removed.
          onChangeText: (typed: string) => edit(withOption(id, { [field]: typed })),
        });
        return (
          <View key={id} style={styles.option}>
            <Row>
              <Txt weight="700" grow>
                Вариант {at + 1}
              </Txt>
              <IconButton
                bare
                icon="trash-outline"
                color={C.mu}
                label={`Удалить вариант ${at + 1}`}
                onPress={() => edit(withoutOption(id))}
              />
            </Row>
            <TextField {...text('title', 50, 'Двухместное размещение')} />
            <GrowInput
              minHeight={50}
              style={fk.inp}
              {...text('text', 160, 'Полулюкс 67 м², две отдельные кровати')}
            />
            <TextField {...text('price', 40, 'Входит в стоимость / +30 000 ₽')} />
            <Photo
              uploads={uploads}
              slot={id}
              height={110}
              label="Фото номера"
              url={option.photo}
              onUrl={(photo) => edit(withOption(id, { photo }))}
            />
          </View>
        );
      })}
      {options.length < MOST_OPTIONS ? (
        <DashedRow icon="add" label="Добавить вариант" accent={ACC} onPress={() => edit(withNewOption)} />
      ) : null}

      <Label>Удобства</Label>
      <ChipList
        items={amenities.map((label) => ({ label }))}
        onRemove={(at) => edit(withStay({ amenities: without(amenities, at) }))}
      />
      <AddRow
        placeholder="SPA и термальная зона"
        label="Добавить удобство"
        maxLength={40}
        onAdd={(entry) => edit(withStay({ amenities: [...amenities, entry] }))}
      />
    </Card>
  );
}

const styles = StyleSheet.create({
  option: {
    paddingHorizontal: 10,
    marginBottom: 10,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd2,
  },
});
