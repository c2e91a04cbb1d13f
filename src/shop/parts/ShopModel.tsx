/*
 * Shows the catalogue of one model: its picture, a search within the model, and a switch between
 * engine, chassis and accessories. The first two sections filter the units of the model's page,
 * while the third lists accessory groups from the summary. These are two separate requests, and
 * only the page's one decides whether the screen loads or fails. Without the summary the
 * accessories are simply not offered.
 */
import { router, useLocalSearchParams } from 'expo-router';
import { useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { own } from '@/core/ownKey';
import { plural } from '@/core/text/numbers';
import { Icon } from '@/ui/Icon';
import { LuxEmpty } from '@/ui/lux';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { summaryPath, useShopData } from '../catalogue';
import { Choices, RowCard, SearchLink, Thumb, WidePicture } from '../offers/rows';
import { type CatalogSummary, type CatalogUnit, type ModelPage } from '../records';
import { ShopScreen } from '../ShopScreen';
import { accessoryCount, GROUPS, modelPicture, modelTitle, modelYear } from '../vocabulary';

/**
 * The order matters: accessories must stay last, because slice(0, 2) cuts them off for a model
 * without groups. The first two keys are also compared with the `kind` of a unit, so they have to
 * equal the catalogue's values.
 */
const SECTIONS = [
  { key: 'engine', label: 'Двигатель' },
  { key: 'frame', label: 'Шасси' },
  { key: 'acc', label: 'Аксессуары модели' },
];

export function ShopModel() {
  const { slug } = useLocalSearchParams<{ slug: string }>();
  const page = useShopData<ModelPage>(apiPath`/models/${slug}`);
  const { data: summary } = useShopData<CatalogSummary>(summaryPath(slug));
  const [section, setSection] = useState('engine');
  const model = page.data?.model;
  // Undefined until the page has loaded, so the title falls back to a general one and no picture
  // is drawn.
  const picture = model && modelPicture(model);
  return (
    <ShopScreen title={model ? modelTitle(model) : 'Запчасти'} sub={model && modelYear(model)} query={page}>
      {({ units }) => (
        <>
          {picture ? <WidePicture uri={picture} height={150} label={modelTitle(model)} /> : null}
          <SearchLink
            text="Номер или название детали"
            onPress={() => router.navigate(apiPath`/shop/search?model=${slug}`)}
          />
          <Choices
            items={summary?.groups?.length ? SECTIONS : SECTIONS.slice(0, 2)}
            value={section}
            onChange={setSection}
          />
          {section === 'acc' ? (
            <Groups slug={slug} summary={summary} />
          ) : (
            <Units slug={slug} units={(units ?? []).filter(({ kind, parts }) => kind === section && parts)} />
          )}
        </>
      )}
    </ShopScreen>
  );
}

/**
 * Each row opens the product list for the model, narrowed to one group except for the first row,
 * which covers them all.
 */
function Groups({ slug, summary }: { slug: string; summary?: CatalogSummary }) {
  // The empty default group does two jobs: it is the React key of the first row, and it leaves
  // `grp` out of the route, since '' && … stays ''.
  const row = (title: string, count: number, group = '') => (
    <RowCard
      key={group}
      title={title}
      right={
        <>
          <Txt color={C.mu}>{count}</Txt>
          <Icon name="chevron-forward" size={16} color={C.mu2} />
        </>
      }
      onPress={() =>
        router.navigate(apiPath`/shop/products?model=${slug}` + (group && apiPath`&grp=${group}`))
      }
    />
  );
  // A group that GROUPS has no title for appears under its raw key instead of vanishing.
  return [
    row('Все аксессуары и неоригинал', accessoryCount(summary)),
    ...(summary?.groups ?? []).map(({ grp, n }) => row(own(GROUPS, grp) ?? grp, n, grp)),
  ];
}

/**
 * Expects units of one section that have parts. The caller's filter drops a missing or zero
 * `parts`, and the non-null assertion below relies on that.
 */
function Units({ slug, units }: { slug: string; units: CatalogUnit[] }) {
  if (!units.length)
    return (
      <LuxEmpty
        icon="git-network-outline"
        title="Узлов нет"
        sub="Для этой модели в каталоге нет схем этого раздела."
      />
    );
  return units.map(({ code, name_ru, name_en, parts, scheme_url }) => {
    // The Russian name wins, then the English one. `||` rather than `??` also skips a name that is
    // an empty string.
    const name = name_ru || name_en || '';
    return (
      <RowCard
        key={code}
        left={<Thumb uri={scheme_url} />}
        title={name}
        sub={`${parts} ${plural(parts!, 'деталь', 'детали', 'деталей')}`}
        spoken={`${name}, ${parts} деталей`}
        onPress={() => router.navigate(apiPath`/shop/unit?model=${slug}&code=${code}`)}
      />
    );
  });
}
