import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { Card, Chips, endTyping, FileRow, fk, GrowInput, Label, Row2, TextField, useDraft } from '@/ui/form';
import { Icon } from '@/ui/Icon';
import { Kept } from '@/ui/Kept';
import { Column, Row } from '@/ui/layout';
import { SmartImage } from '@/ui/media/SmartImage';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { DashedRow } from '../fields';
import { type Merge } from '../form';
import { type Decoration, filledExtras, type OutingForm } from './form';
import { type OutingKind } from './kinds';

export type ExtrasCardProps<Form = OutingForm> = {
  v: Form;
  set: Merge<Form>;
  route: { title: string; sub: string } | null;
  routeBusy: boolean;
  onRoute: () => void;
  onRouteRemove: () => void;
  onCover: () => void;
  coverBusy?: boolean;
  onHint: () => void;
};

type Props = ExtrasCardProps & {
  kind: OutingKind;
  /** What is filled in among the children. */
  alsoFilled?: string[];
  children?: ReactNode;
};

/** It opens by itself only when it first shows: a screen that loads its form shows a new one. */
export function ExtrasCard(props: Props) {
  const { kind, v, set, route, alsoFilled = [] } = props;
  const filled = [...filledExtras(v, route !== null), ...alsoFilled];
  const [open, setOpen] = useState(filled.length > 0);
  useDraft(Boolean(props.coverBusy), 'Фото ещё загружается.');
  function fold() {
    endTyping();
    setOpen(false);
  }
  return (
    <Card
      title="ДОПОЛНИТЕЛЬНО"
      icon="options-outline"
      accent={kind.accent}
      delay={80}
      onHint={props.onHint}
      aside="необязательно"
    >
      <Kept shown={open}>
        <Label>Описание</Label>
        <GrowInput
          aria-label="Описание"
          minHeight={84}
          style={fk.inp}
          placeholder={kind.descriptionExample}
          value={v.description}
          onChangeText={(description) => set({ description })}
        />
        <Label>Маршрут</Label>
        <RouteRow {...props} />
        <Subheading>{kind.decoration}</Subheading>
        <DecorationFields {...props} />
        {props.children}
        <Button
          look="link"
          label="Свернуть"
          spoken="Свернуть дополнительные поля"
          icon="chevron-up"
          color={kind.accent}
          onPress={fold}
        />
      </Kept>
      {open ? null : (
        <Pressable
          role="button"
          aria-label="Показать дополнительные поля"
          onPress={() => setOpen(true)}
          style={styles.folded}
        >
          <Column grow gap={2}>
            <Txt kind="bodySm" weight="700">
              {kind.folded}
            </Txt>
            <Txt kind="caption" color={C.mu}>
              {filled.length ? `Заполнено: ${filled.join(', ')}` : kind.notNeeded}
            </Txt>
          </Column>
          <Icon name="chevron-down" size={18} color={C.mu} />
        </Pressable>
      )}
    </Card>
  );
}

export const Subheading = ({ children }: { children: string }) => (
  <View style={styles.subheading}>
    <Txt role="heading" kind="h2">
      {children}
    </Txt>
  </View>
);

const RouteRow = ({ kind: { accent }, route, routeBusy, onRoute, onRouteRemove }: Props) =>
  route ? (
    <FileRow
      filled
      icon="map"
      accent={accent}
      busy={routeBusy}
      {...route}
      actions={
        <>
          <IconButton bare icon="swap-horizontal" color={C.mu} label="Заменить маршрут" onPress={onRoute} />
          <IconButton
            bare
            icon="trash-outline"
            color={C.mu}
            label="Удалить маршрут"
            onPress={onRouteRemove}
          />
        </>
      }
    />
  ) : (
    <FileRow
      icon="map-outline"
      accent={accent}
      busy={routeBusy}
      title="Загрузить GPX-файл"
      sub="Участники увидят трек на карте"
      accessibilityLabel="Загрузить GPX-файл маршрута"
      onPress={onRoute}
    />
  );

function DecorationFields({ kind, v: { outing }, set, onCover, coverBusy }: Props) {
  const { accent } = kind;
  const change: Merge<Decoration> = (patch) => set({ outing: { ...outing, ...patch } });
  const cover = outing.coverLocal?.uri || outing.cover;
  const rows = kind.rowExamples.map((_, i) => outing.rows[i] ?? { title: '', text: '' });
  const changeRow = (at: number, patch: Partial<Decoration['rows'][number]>) =>
    change({ rows: rows.map((row, i) => (i === at ? { ...row, ...patch } : row)) });
  /** Riders are not shown a text without a heading: it takes that of the example. */
  const headed = ({ title, text }: Decoration['rows'][number], at: number) => ({
    text,
    title: title.trim() || !text.trim() ? title : kind.rowExamples[at]![0],
  });
  const levels = [...new Set([...(kind.levels ?? []), ...outing.levels])];
  return (
    <>
      <Label>Обложка</Label>
      {cover ? (
        <>
          <SmartImage uri={cover} style={styles.cover} />
          <Row>
            <Button
              look="link"
              label="Заменить"
              spoken="Заменить обложку"
              color={accent}
              busy={coverBusy}
              onPress={onCover}
            />
            <Button
              look="link"
              label="Убрать"
              spoken="Убрать обложку"
              color={C.red}
              onPress={() => change({ cover: '', coverLocal: null })}
            />
          </Row>
        </>
      ) : (
        <DashedRow
          icon="image-outline"
          label="Добавить фото"
          spoken="Добавить обложку"
          accent={accent}
          busy={coverBusy}
          onPress={onCover}
        />
      )}
      <TextField
        label="Строка под названием"
        maxLength={90}
        placeholder={kind.taglineExample}
        value={outing.tagline}
        onChangeText={(tagline) => change({ tagline })}
      />
      <Label>{kind.about}</Label>
      {kind.rowExamples.map(([titleExample, textExample], i) => (
        <Row2 key={i}>
          <TextField
            small
            aria-label={`Пункт ${i + 1}: заголовок`}
            style={styles.rowTitle}
            maxLength={24}
            placeholder={titleExample}
            value={rows[i]!.title}
            onChangeText={(title) => changeRow(i, { title })}
            onBlur={() => {
              const row = headed(rows[i]!, i);
              if (row.title !== rows[i]!.title) changeRow(i, row);
            }}
          />
          <TextField
            small
            aria-label={`Пункт ${i + 1}: текст`}
            style={styles.rowText}
            maxLength={120}
            placeholder={textExample}
            value={rows[i]!.text}
            onChangeText={(text) => changeRow(i, headed({ ...rows[i]!, text }, i))}
          />
        </Row2>
      ))}
      {kind.levels ? (
        <>
          <Label>Группы по уровню</Label>
          <Chips
            multi
            accent={accent}
            items={levels.map((level) => ({ key: level, label: level }))}
            value={outing.levels}
            onChange={(chosen) => change({ levels: levels.filter((level) => chosen.includes(level)) })}
          />
        </>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  folded: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 48 },
  subheading: { marginTop: 6, marginBottom: 10, paddingTop: 14, borderTopWidth: 1, borderTopColor: C.brd },
  cover: { height: 160, borderRadius: 12 },
  rowTitle: { width: 104 },
  rowText: { flex: 1 },
});
