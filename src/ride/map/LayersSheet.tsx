/*
 * Lets the rider choose which layers lie on his map. The button takes the accent colour and edge
 * while at least one layer is on, and a press opens a sheet with one toggle for each entry of
 * LAYERS. Only whether the sheet is open is kept here. The choice belongs to the parent: a toggle
 * moves once the parent has passed the new record back as layers.
 */
import { memo, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Toggle } from '@/ui/controls/Toggle';
import { ListRow } from '@/ui/ListRow';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { C, readable } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type RideLayers } from './choices';
import { MapButton } from './MapButton';

/**
 * The keys are fields of RideLayers, kept literal by "as const" so that layers[key] type-checks. A
 * new row needs its field there, and isAnyOn names the fields one by one.
 */
const LAYERS = [
  {
    key: 'tracks',
    icon: 'trail-sign',
    title: 'Тропы райдеров',
    sub: 'Народные треки как тропы: широкие — квадроциклы, тонкие — мотоциклы',
  },
  {
    key: 'bases',
    icon: 'home',
    title: 'Базы и сервисы',
    sub: 'Прокаты, базы, СТО — коснитесь пина: маршрут',
  },
] as const;

/**
 * onChange gets the whole record, not the changed field: bases switched on over tracks alone hands
 * over tracks true, bases true.
 */
type LayersProps = { layers: RideLayers; onChange: (layers: RideLayers) => void };

/** The button, with the sheet that it opens. */
export const LayersSheet = memo(function LayersSheet({ layers, onChange }: LayersProps) {
  const [isOpen, setOpen] = useState(false);
  const isAnyOn = layers.tracks || layers.bases;
  return (
    <>
      <MapButton
        label="Слои карты"
        icon="layers"
        color={isAnyOn ? readable(C.gold) : C.text}
        marked={isAnyOn}
        onPress={() => setOpen(true)}
      />
      <AppSheet visible={isOpen} onClose={() => setOpen(false)} title="Слои карты" scroll>
        <View style={styles.content}>
          {LAYERS.map(({ key, ...row }, i) => (
            <ListRow
              key={key}
              {...row}
              color={C.gold}
              divided={i > 0}
              actions={
                <Toggle
                  label={row.title}
                  value={layers[key]}
                  onChange={(on) => onChange({ ...layers, [key]: on })}
                />
              }
            />
          ))}
          <Txt kind="caption" color={C.mu} style={styles.note}>
            Слой района сохраняется на телефоне — работает и без сети в лесу.
          </Txt>
        </View>
      </AppSheet>
    </>
  );
});

const styles = StyleSheet.create({
  content: { paddingHorizontal: 6 },
  note: { marginVertical: 10, marginHorizontal: 14 },
});
