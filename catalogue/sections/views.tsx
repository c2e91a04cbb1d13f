/*
 * Lays out everyday controls in their variants: list rows, pills, a bar, and buttons in several
 * looks and states. Most presses just show a toast. The part with a flow is renaming, where a menu
 * leads to a form sheet and saving leads on to an information sheet; `name` carries it from start
 * to end.
 */
import { useState } from 'react';

import { Bar } from '@/ui/Bar';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { SearchField } from '@/ui/controls/SearchField';
import { FormSheet, TextField } from '@/ui/form';
import { Panel, Row, SectionTitle } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { CountBadge, Pill } from '@/ui/Pill';
import { ScreenScroll } from '@/ui/screen';
import { ActionSheetHost, afterSheet, openActions, openInfo, showToast } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

const pressed = () => showToast('Нажато');

export default function Section() {
  const [query, setQuery] = useState('');
  // Null means the form is closed, while an empty string means it is open with nothing typed. A
  // plain truthiness test for `visible` would keep the form from opening and would shut it
  // whenever the field was cleared.
  const [name, setName] = useState<string | null>(null);
  // Opens the form; each opening starts from an empty field.
  const rename = () => setName('');
  // Both items open the same form by different routes: the first hands `rename` to afterSheet, the
  // second calls it straight from the press. This lets the two passages from menu to form be
  // compared.
  const openMenu = () =>
    openActions({
      title: 'Yamaha WR250F',
      items: [
        { label: 'Переименовать', onPress: () => afterSheet(rename) },
        { label: 'Переименовать сразу', onPress: rename },
      ],
    });
  // `name` is the value of the render that made this function, so the title still has the typed
  // text after setName(null): typing «Enduro» gives «Enduro» in the information sheet.
  const save = () => {
    setName(null);
    openInfo({ title: `Теперь это «${name}»` });
  };
  // `changed` turns true with the first character typed and false again when the field is cleared.
  // The field's `?? ''` gives it a string even while `name` is null.
  return (
    <>
      <ScreenScroll>
        <SearchField value={query} onChangeText={setQuery} placeholder="Имя или номер" />
        <SectionTitle right={<CountBadge count={120} />}>Гараж</SectionTitle>
        <Panel flush>
          <ListRow
            icon="motorbike"
            color={C.acc}
            title="Yamaha WR250F"
            sub="118,4 моточаса"
            onPress={openMenu}
          />
          <ListRow divided icon="atv" title="Квадроцикл" right={<Pill label="Продан" />} />
          <ListRow
            divided
            icon="wrench"
            color={C.blu}
            title="Замена масла"
            onPress={pressed}
            actions={
              <IconButton size={32} icon="trash-outline" label="Удалить" color={C.red} onPress={pressed} />
            }
          />
        </Panel>
        <Panel>
          <Txt kind="h2">Цепь и звёзды</Txt>
          <Bar share={0.7} label="Износ цепи" color={C.gold} />
          <Row wrap>
            <Pill label="Допущен" color={C.grn} icon="checkmark" />
            <Pill label="Оплатить" color={C.gold} />
            <Pill small outlined label="Организатор" color={C.acc} />
          </Row>
        </Panel>
        <Row>
          <Button grow label="Принять" icon="checkmark" onPress={pressed} />
          <Button grow look="plain" label="Позже" onPress={pressed} />
          <Button grow look="tinted" color={C.red} label="Отказать" onPress={pressed} />
        </Row>
        <Row>
          <Button small busy label="Сохраняем" onPress={pressed} />
          <Button small disabled label="Закрыто" onPress={pressed} />
          <Button small look="link" iconLast icon="chevron-down" label="Показать ещё" onPress={pressed} />
        </Row>
      </ScreenScroll>
      <FormSheet
        visible={name !== null}
        title="Название"
        changed={Boolean(name)}
        submitLabel="Сохранить"
        onSubmit={save}
        onClose={() => setName(null)}
      >
        <TextField autoFocus label="Как назовём" value={name ?? ''} onChangeText={setName} />
      </FormSheet>
      <ActionSheetHost />
    </>
  );
}
