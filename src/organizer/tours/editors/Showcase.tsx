/*
 * Edits the page a guest reads before booking: cover, base, skill level, highlights, costs paid
 * separately and the stay. Most of it lies in `form.info`, and changes there are built by
 * `withInfo` and `withHighlight` and then applied by `edit`; the skill level is a field of the
 * form itself. Photo uploads are shared with `StayCard`, which edits the accommodation on the same
 * form. Nothing is sent from here on typing: the closing note points to the save button.
 */
import { Text } from 'react-native';

import { listOf } from '@/core/api/record';
import { Card, Chips, Field, fk, GrowInput, Label, Row2, TextField } from '@/ui/form';

import { ACC, tick } from '../frame/look';
import { type EditorProps } from './form';
import { AddRow, ChipList, SavedByBar, without } from './lists';
import { Photo, usePhotoUploads } from './photos';
import { highlightsOf, withHighlight, withInfo } from './showcaseEdits';
import { StayCard } from './StayCard';

/**
 * The empty key stands for "not set". The form holds null for it, so the value is turned into ""
 * for the chips and back into null on change.
 */
const LEVELS = [
  { key: '', label: 'Не указан' },
  { key: 'BEGINNER', label: 'Начальный' },
  { key: 'INTERMEDIATE', label: 'Средний' },
  { key: 'ADVANCED', label: 'Высокий' },
  { key: 'ALL', label: 'Любой' },
];
/**
 * Placeholders for the highlight rows, read by position. `highlightsOf` must not give more rows
 * than there are examples, or reading `title` of a missing one throws.
 */
const EXAMPLES = [
  { title: 'Катание', text: 'Три дня с гидами' },
  { title: 'Гонка', text: 'Взнос включён' },
  { title: 'Отдых', text: 'Отель 5* у моря' },
];

/** What a guest sees of the tour before booking. */
export function Showcase({ eventId, form, edit }: EditorProps & { eventId: string }) {
  // One set of uploads serves the cover, the stay and the room options; the slot names keep them
  // apart.
  const uploads = usePhotoUploads(eventId);
  const { info } = form;
  // Plain strings, wrapped as `{ label }` for `ChipList`. The wrapping keeps the order, so the
  // position it reports on removal fits this array too.
  const notIncluded = listOf(info.notIncluded);
  // Gives the props shared by the text inputs bound to a single field of `info`. A missing value
  // becomes "", which keeps the input controlled. `maxLength` is stated at each use, for instance
  // 90 for the tagline.
  const text = (field: 'baseNote' | 'base' | 'levelNote' | 'tagline', maxLength: number) => ({
    maxLength,
    value: info[field] ?? '',
    // The computed key lets one handler serve four fields. Text is stored as typed, without
    // trimming, so a space at the end of a word survives while the next word is being typed.
    onChangeText: (typed: string) => edit(withInfo({ [field]: typed })),
  });
  return (
    <>
      <Text style={fk.hint}>
        Эти данные гость видит на экране тура до заявки. Незаполненные блоки не показываются.
      </Text>
      <Card title="Обложка">
        <Photo
          uploads={uploads}
          slot="cover"
          height={180}
          label="Добавить фото обложки"
          url={info.cover}
          onUrl={(cover) => edit(withInfo({ cover }))}
        />
        <TextField
          label="Подпись под названием"
          placeholder="Сосновка · берег Тёплого озера"
          {...text('baseNote', 120)}
        />
      </Card>
      <Card title="Место базирования">
        <TextField
          aria-label="Место базирования"
          placeholder="Сосновка, Заозёрный район"
          {...text('base', 80)}
        />
        <Text style={fk.note}>Показывается под датой вместо региона; регион и отель — строкой ниже.</Text>
      </Card>
      <Card title="Уровень подготовки">
        <Chips
          radio
          items={LEVELS}
          accent={ACC}
          value={form.skillLevel ?? ''}
          onChange={(key) => {
            tick();
            // An empty key has to become null here, because `tourUpdate` passes the level on
            // unchanged.
            edit({ skillLevel: key || null });
          }}
        />
        <Field label="Пояснение">
          <GrowInput
            aria-label="Пояснение"
            placeholder="Опыт в эндуро — от одного сезона. Гиды ведут группы по уровню подготовки."
            minHeight={60}
            style={fk.inp}
            {...text('levelNote', 240)}
          />
        </Field>
      </Card>
      <Card title="О туре">
        <TextField label="Заголовок" placeholder="Коротко: чем хорош этот тур" {...text('tagline', 90)} />
        <Text style={fk.hint}>Под заголовком — описание из «Основного».</Text>
        <Label>Три преимущества</Label>
        {highlightsOf(form).map((highlight, at) => (
          <Row2 key={at}>
            <TextField
              small
              aria-label={`Преимущество ${at + 1}, заголовок`}
              placeholder={EXAMPLES[at]!.title}
              maxLength={40}
              style={{ flex: 1 }}
              value={highlight.title ?? ''}
              onChangeText={(title) => edit(withHighlight(at, { title }))}
            />
            <TextField
              small
              aria-label={`Преимущество ${at + 1}, текст`}
              placeholder={EXAMPLES[at]!.text}
              maxLength={120}
              style={{ flex: 2 }}
              value={highlight.text ?? ''}
              onChangeText={(typed) => edit(withHighlight(at, { text: typed }))}
            />
          </Row2>
        ))}
      </Card>
      <Card title="Оплачивается отдельно">
        <ChipList
          items={notIncluded.map((label) => ({ label }))}
          empty="Дорога, работы механика, запчасти — что не входит в стоимость"
          onRemove={(at) => edit(withInfo({ notIncluded: without(notIncluded, at) }))}
        />
        <AddRow
          placeholder="Дорога до места старта"
          label="Добавить в «Оплачивается отдельно»"
          maxLength={80}
          onAdd={(entry) => edit(withInfo({ notIncluded: [...notIncluded, entry] }))}
        />
      </Card>
      <StayCard form={form} edit={edit} uploads={uploads} />
      <SavedByBar />
    </>
  );
}
