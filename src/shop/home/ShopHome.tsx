/*
 * Puts together the shop's front page for a garage: search, section tiles, the offer to add a
 * vehicle, and cards for one selected vehicle. Vehicles that already have a catalogue model
 * compete for that selection, and the winner's model decides the summary request, the search route
 * and the tiles. Vehicles with parts data but no model get a card of their own below. The summary
 * is loaded once here and handed down to the model cards.
 */
import { router } from 'expo-router';
import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { type VehicleRecord } from '@/garage/records';
import { bikeName } from '@/garage/vehicles';
import { Pressable } from '@/platform/screen/Pressable';
import { Button } from '@/ui/controls/Button';
import { Icon, type IconName } from '@/ui/Icon';
import { Column, Panel, Row, SectionTitle } from '@/ui/layout';
import { ShimmerList } from '@/ui/lux';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { summaryPath, useShopData } from '../catalogue';
import { Choices, SearchLink } from '../offers/rows';
import { type CatalogSummary } from '../records';
import { accessoryCount } from '../vocabulary';
import { AddFirstVehicle } from './AddFirstVehicle';
import { ModelCards } from './ModelCards';

/** The way into the shop, inside the garage tab's column. */
export function ShopHome({
  motos,
  onAdded,
}: {
  motos: readonly VehicleRecord[];
  onAdded: () => Promise<unknown>;
}) {
  // Holds only the id, so that the record itself is always taken from the current `motos`.
  const [chosen, choose] = useState<string | null>(null);
  const catalogued = motos.filter(({ parts }) => parts?.model);
  // The user's choice comes first, then the default vehicle, then the first in the list. A chosen
  // id that has left the garage matches nothing and falls through to the next rule. With no
  // catalogued vehicle the result is undefined, and the section for a vehicle is not drawn.
  const vehicle =
    catalogued.find(({ id }) => id === chosen) ?? catalogued.find((one) => one.is_default) ?? catalogued[0];
  const model = vehicle?.parts?.model;
  // Without a model the path is that of the general catalogue, so the gear tile can appear even
  // for an empty garage. Choosing another vehicle changes the path and with it the request.
  const { data: summary, error } = useShopData<CatalogSummary>(summaryPath(model?.slug));
  // Also the target of the parts tile when there is no model page to open.
  const search = model ? apiPath`/shop/search?model=${model.slug}` : '/shop/search';

  return (
    <Column gap={12}>
      <SearchLink
        text="Деталь, номер, модель"
        label="Поиск: деталь, номер, модель"
        onPress={() => router.navigate(search)}
      />
      <Row>
        <Tile
          label="Запчасти"
          icon="settings-outline"
          route={model ? apiPath`/shop/model/${model.slug}` : search}
        />
        {model && accessoryCount(summary) > 0 ? (
          <Tile
            label="Аксессуары"
            icon="construct-outline"
            route={apiPath`/shop/products?model=${model.slug}`}
          />
        ) : null}
        {summary?.gear ? (
          <Tile label="Экипировка" icon="shirt-outline" route="/shop/products?grp=gear" />
        ) : null}
      </Row>
      <AddFirstVehicle offered={!motos.length} onAdded={onAdded} />
      {vehicle && model ? (
        <>
          <SectionTitle>{`ДЛЯ ВАШЕГО ${bikeName(vehicle).toUpperCase()}`}</SectionTitle>
          {catalogued.length > 1 ? (
            <Choices
              items={catalogued.map((one) => ({ key: one.id, label: bikeName(one) }))}
              value={vehicle.id}
              onChange={choose}
            />
          ) : null}
          <ModelCards vehicle={vehicle} model={model} summary={summary} />
        </>
      ) : null}
      {motos.map((one) =>
        one.parts && !one.parts.model ? <AwaitingModel key={one.id} vehicle={one} /> : null,
      )}
      {summary || error ? null : <ShimmerList count={2} height={64} />}
    </Column>
  );
}

const Tile = ({ label, icon, route }: { label: string; icon: IconName; route: string }) => (
  <Pressable
    role="button"
    aria-label={label}
    onPress={() => router.navigate(route)}
    style={({ pressed }) => [styles.tile, pressed && styles.pressed]}
  >
    <Icon name={icon} size={24} color={C.accTxt} />
    <Txt kind="bodySm" weight="700" lines={1}>
      {label}
    </Txt>
  </Pressable>
);

/**
 * Rendered for a vehicle whose parts data names no model. `supported` decides both the text and
 * the button: without it there is no picker to open, and the text points to the search by number
 * instead.
 */
function AwaitingModel({ vehicle }: { vehicle: VehicleRecord }) {
  const { id, brand, year, parts } = vehicle;
  // The brand is lowercased and becomes empty when missing, while a missing year drops its
  // parameter altogether. Id 7 with brand "ABC" and no year gives /shop/pick?moto=7&brand=abc.
  const picker =
    apiPath`/shop/pick?moto=${id}&brand=${brand?.toLowerCase() ?? ''}` + (year ? apiPath`&year=${year}` : '');
  return (
    <Panel gap={8}>
      <Txt kind="h2">{bikeName(vehicle)}</Txt>
      <Txt kind="bodySm" color={C.mu}>
        {parts?.supported
          ? 'Выберите модель в каталоге, чтобы видеть запчасти и комплект к ТО именно для неё.'
          : `Каталог ${brand || 'этой марки'} пока не подключён. Поиск по номеру работает.`}
      </Txt>
      {parts?.supported ? (
        <Button look="tinted" label="Выбрать модель" onPress={() => router.navigate(picker)} />
      ) : null}
    </Panel>
  );
}

/**
 * flex: 1 gives the tiles equal widths, whether one, two or three of them are shown.
 */
const styles = StyleSheet.create({
  tile: {
    flex: 1,
    alignItems: 'center',
    gap: 6,
    paddingVertical: 14,
    borderRadius: T.radius.lg,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg2,
  },
  pressed: { opacity: 0.7 },
});
