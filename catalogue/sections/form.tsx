/*
 * Holds every value of a tour form in this one component and hands the fields their value and
 * setter. Both footer buttons lead to `save`, which runs `check` first and then imitates a request
 * with a timer; nothing is sent. Error texts are kept by field name and sections by key, and the
 * anchor bar, the cards and `check` must use the same section keys.
 */
import { useState } from 'react';
import { ScrollView, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import {
  AnchorBar,
  Card,
  Chips,
  Cta,
  DateField,
  DescriptionField,
  DocChecklist,
  ExtrasEditor,
  type ExtraService,
  FieldError,
  FileRow,
  fk,
  Footer,
  HintSheet,
  Label,
  type PickedLocation,
  RegionField,
  Row2,
  ScreenHeader,
  SecondaryBtn,
  SwitchRow,
  TextField,
  TimeField,
  useFormErrors,
  useLeaveForm,
  useSections,
  VenueField,
} from '@/ui/form';
import { Icon } from '@/ui/Icon';
import { ActionSheetHost, showToast } from '@/ui/sheets';
import { C } from '@/ui/theme';

/**
 * The one place that picking on the map can give. `onPickMap` opens no map here: it swaps `point`
 * between this value and null.
 */
const BASE: PickedLocation = { lat: 56.8519, lng: 60.6122, name: 'База «Лесная поляна»' };
const CLASSES = [
  { key: 'hobby', label: 'Хобби' },
  { key: 'sport', label: 'Спорт', color: C.gold },
  { key: 'pro', label: 'Профи', color: C.pur },
  { key: 'women', label: 'Женщины', color: C.grn },
];
/**
 * `as const` keeps each `type` and `icon` as a literal and makes the list read-only; without it
 * they would widen to plain strings.
 */
const DOCS = [
  { type: 'passport', label: 'Паспорт', icon: 'card-outline' },
  { type: 'insurance', label: 'Страховка от несчастных случаев', icon: 'shield-checkmark-outline' },
  { type: 'licence', label: 'Водительское удостоверение категории A', icon: 'document-text-outline' },
] as const;
const HINT = [
  ['people-outline', 'Места считаются по заявкам с оплатой: неоплаченная заявка место не занимает.'],
  ['cash-outline', 'Цена видна всем в карточке тура. Дополнительные услуги райдер выбирает сам.'],
] as const;

/** A form put together from the whole kit. */
export default function Form() {
  const insets = useSafeAreaInsets();
  const { errors, fail, clear, reset } = useFormErrors();
  // `scrollRef` goes on the scroll view and `onLayoutFor` on the cards, under the keys main, price
  // and docs. `goTo` is called with those same keys, so a renamed one has to change in the anchor
  // items, the card and `check` together.
  const { scrollRef, onLayoutFor, goTo } = useSections();
  const [title, setTitle] = useState('');
  const [city, setCity] = useState('');
  const [timezone, setTimezone] = useState('Asia/Yekaterinburg');
  // City, zone and this flag are changed by `RegionField` alone; the page just stores them and
  // passes `point` along.
  const [tzAuto, setTzAuto] = useState(true);
  const [venue, setVenue] = useState('');
  const [point, setPoint] = useState<PickedLocation | null>(null);
  const [date, setDate] = useState('');
  const [time, setTime] = useState('');
  const [about, setAbout] = useState('');
  const [describe, setDescribe] = useState(false);
  // Holds keys from `CLASSES`, as `docs` below holds types from `DOCS`. The starting values have
  // to match an entry there to appear as chosen.
  const [classes, setClasses] = useState(['sport']);
  const [docs, setDocs] = useState(['insurance']);
  const [prepay, setPrepay] = useState(true);
  // Prices are strings as typed in the editor, and an empty one means that no price is set.
  const [extras, setExtras] = useState<ExtraService[]>([
    { id: 'bike', label: 'Аренда мотоцикла', price: '42000' },
    { id: 'transfer', label: 'Трансфер из аэропорта', price: '' },
  ]);
  const [hint, setHint] = useState(false);
  const [busy, setBusy] = useState(false);

  // Old messages are dropped first, so one for a field filled in since then doesn't linger. The
  // check stops at the first problem: with both title and date missing, only the title is
  // reported. A title of spaces counts as missing because of the trim. `save` goes on when this
  // returns something truthy, so `fail` has to return a falsy value for the early exits to work.
  const check = () => {
    reset();
    if (!title.trim()) {
      goTo('main');
      return fail('title', 'Назовите тур: по названию его найдут в календаре');
    }
    // An empty string stands for no date chosen. The value comes from a picker, so it is not
    // trimmed like the title.
    if (!date) {
      goTo('main');
      return fail('date', 'Укажите дату начала');
    }
    return true;
  };
  const save = () => {
    if (!check()) return;
    setBusy(true);
    // The toast lists the extras as they were when the button was pressed, since the callback
    // keeps that render's array; edits made during the 800 ms don't show. The starting extras
    // would give 42000 for the motorcycle and a dash for the transfer.
    setTimeout(() => {
      setBusy(false);
      showToast(extras.map(({ label, price }) => `${label}: ${price || '—'}`).join('; '));
    }, 800);
  };
  // The first argument turns true once the title has any character at all; the other fields have
  // no say in it. The returned function is the header's back action.
  const leave = useLeaveForm(Boolean(title), () => showToast('Форма закрыта'));

  // The first anchor counts as done when title and date are both filled, the same two fields that
  // `check` looks at. `keyboardShouldPersistTaps` lets a tap on a chip or button work while the
  // keyboard is open, where the default would spend that tap on closing it. The empty 120-high
  // block at the end adds room to scroll the last card further up.
  return (
    <View style={fk.root}>
      <ScreenHeader icon="trail-sign-outline" title="Новый тур" onBack={leave} />
      <AnchorBar
        items={[
          { key: 'main', label: 'Основное', done: Boolean(title && date) },
          { key: 'price', label: 'Цена', done: true },
          { key: 'docs', label: 'Документы' },
        ]}
        onPress={goTo}
      />
      <ScrollView ref={scrollRef} keyboardShouldPersistTaps="handled" contentContainerStyle={{ padding: 14 }}>
        <Card icon="flag-outline" title="ОСНОВНОЕ" onLayout={onLayoutFor('main')}>
          <TextField
            label="Название *"
            value={title}
            onChangeText={(text) => {
              // The message goes away with the first keystroke and doesn't wait for the next save.
              // The new text is not checked here.
              setTitle(text);
              clear('title');
            }}
            placeholder="Три перевала за пять дней"
            error={errors.title}
          />
          <Row2>
            <DateField
              label="Дата начала *"
              value={date}
              onChange={(day) => {
                // `errors.date` feeds both the field and the `FieldError` line under the row, so
                // this one clear removes it from both places.
                setDate(day);
                clear('date');
              }}
              error={errors.date}
              style={{ flex: 1 }}
            />
            <TimeField label="Сбор" value={time} onChange={setTime} style={{ flex: 1 }} />
          </Row2>
          <FieldError text={errors.date} />
          <VenueField
            value={venue}
            onChangeText={setVenue}
            placeholder="База, гостиница или посёлок"
            location={point}
            onPickMap={() => setPoint(point ? null : BASE)}
            style={{ marginBottom: 11 }}
          />
          <RegionField
            city={city}
            setCity={setCity}
            timezone={timezone}
            setTimezone={setTimezone}
            tzAuto={tzAuto}
            setTzAuto={setTzAuto}
            location={point}
          />
          <DescriptionField value={about} onChangeText={setAbout} show={describe} setShow={setDescribe} />
        </Card>
        <Card
          icon="cash-outline"
          title="СТОИМОСТЬ И МЕСТА"
          delay={60}
          onHint={() => setHint(true)}
          onLayout={onLayoutFor('price')}
        >
          <SwitchRow
            title="Предоплата"
            sub="Остальное райдер платит на месте"
            value={prepay}
            onChange={setPrepay}
          >
            {prepay ? <Text style={fk.valTxt}>30 %</Text> : null}
          </SwitchRow>
          <Label>Классы</Label>
          <Chips multi items={CLASSES} value={classes} onChange={setClasses} />
          <Label>Дополнительные услуги</Label>
          <ExtrasEditor items={extras} onChange={setExtras} />
        </Card>
        <Card icon="document-outline" title="ДОКУМЕНТЫ" delay={120} onLayout={onLayoutFor('docs')}>
          <DocChecklist items={DOCS} value={docs} onChange={setDocs} />
          <View style={{ gap: 6 }}>
            <FileRow title="Маршрут.gpx" sub="128,4 км · 2 340 точек" filled badge="GPX" onPress={() => {}} />
            <FileRow icon="document-attach-outline" title="Загружаем положение…" busy />
            <FileRow
              title="Трек для участников"
              sub="GPX или KML, до 20 МБ"
              onPress={() => {}}
              actions={<Icon name="add" size={18} color={C.mu} />}
            />
          </View>
        </Card>
        <View style={{ height: 120 }} />
      </ScrollView>
      <Footer insets={insets}>
        <View style={fk.footerRow}>
          <SecondaryBtn label="Черновик" onPress={save} />
          <Cta label="Опубликовать" sub="Появится в календаре" flex={2} busy={busy} onPress={save} />
        </View>
      </Footer>
      <HintSheet visible={hint} title="Стоимость и места" rows={HINT} onClose={() => setHint(false)} />
      <ActionSheetHost />
    </View>
  );
}
