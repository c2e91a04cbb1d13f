/*
 * Draws the shop cards of a single vehicle from three sources: the matched model, the summary that
 * the parent has already loaded, and a kit that it requests itself. The model card leads back to
 * the model picker, and the drawings card to the model's page. The kit card stays out of the list
 * while it has nothing to offer, so the other two never wait for it.
 */
import { router } from 'expo-router';

import { apiPath } from '@/core/api/apiPath';
import { dotted } from '@/core/text/names';
import { plural } from '@/core/text/numbers';
import { dueState } from '@/garage/due';
import { type CatalogModel, type VehicleRecord } from '@/garage/records';
import { Shimmer } from '@/ui/lux';
import { SmartImage } from '@/ui/media/SmartImage';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { kitQuery, useShopData } from '../catalogue';
import { kitKinds } from '../kitKinds';
import { Price, RowCard } from '../offers/rows';
import { type CatalogSummary, type MaintenanceKit } from '../records';
import { modelPicture, modelTitle, modelYear, rub } from '../vocabulary';

type ModelCardsProps = { vehicle: VehicleRecord; model: CatalogModel; summary?: CatalogSummary };

/** What the catalogue has for one vehicle: its model, the kit for its next service, its drawings. */
export function ModelCards({ vehicle, model, summary }: ModelCardsProps) {
  const picture = modelPicture(model);
  // Stays null or undefined while the summary or its units are missing, and the subtitle is then
  // left out. A side that is absent counts as 0: engine 12 without frame gives 12.
  const units = summary?.units && (summary.units.engine ?? 0) + (summary.units.frame ?? 0);
  return (
    <>
      <RowCard
        left={
          picture ? (
            <SmartImage uri={picture} fit="contain" style={{ width: 72, height: 46, borderRadius: 6 }} />
          ) : null
        }
        title={modelTitle(model)}
        sub={dotted(modelYear(model), 'модель каталога')}
        spoken={`Модель каталога: ${modelTitle(model)} ${model.year}. Изменить`}
        right={
          <Txt kind="bodySm" weight="700" color={C.accTxt}>
            Изменить
          </Txt>
        }
        onPress={() =>
          router.navigate(
            apiPath`/shop/pick?moto=${vehicle.id}&brand=${model.brand ?? ''}&year=${model.year ?? ''}`,
          )
        }
      />
      <KitCard vehicle={vehicle} model={model} />
      <RowCard
        icon="git-network-outline"
        title="Схемы узлов"
        sub={units == null ? null : `${units} ${plural(units, 'узел', 'узла', 'узлов')}`}
        onPress={() => router.navigate(apiPath`/shop/model/${model.slug}`)}
      />
    </>
  );
}

function KitCard({ vehicle, model }: ModelCardsProps) {
  const { overdue, soon } = dueState(vehicle);
  // Overdue works go before those due soon, and the kinds keep that order in the query. If none of
  // these works needs a consumable, kitKinds falls back to the next two that do and returns due as
  // false, which changes the title and the icon's colour.
  const { kinds, due } = kitKinds(vehicle.reminders, [...overdue, ...soon]);
  const { data: kit, loading } = useShopData<MaintenanceKit>(
    kinds.length ? `/app/kit${kitQuery(model.slug, kinds)}` : null,
  );
  // The link below is built from the items that came back, not from the kinds asked for: if two
  // kinds were requested and one item arrived, the kit page asks for that one kind.
  const items = kit?.items ?? [];
  // The placeholder is for the first load only. A reply without items removes the card, and a
  // later reload does not bring the shimmer back.
  if (!items.length) return loading && !kit ? <Shimmer height={84} /> : null;
  return (
    <RowCard
      icon="construct"
      color={due ? C.acc : C.mu}
      title={due ? 'Комплект к ТО' : 'Комплект к следующему ТО'}
      spoken="Комплект к ТО"
      right={kit?.total ? <Price>{rub(kit.total)}</Price> : undefined}
      onPress={() =>
        router.navigate(
          `/shop/kit${kitQuery(
            model.slug,
            items.map(({ kind }) => kind),
          )}`,
        )
      }
    >
      <Txt kind="note" lines={2}>
        {items
          .flatMap(({ name_ru, name_en }) => name_ru || name_en || [])
          .join(', ')
          .toLowerCase()}
      </Txt>
    </RowCard>
  );
}
