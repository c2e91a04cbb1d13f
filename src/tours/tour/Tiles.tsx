/*
 * Draws the row of shortcut tiles for those who may act on the tour, and an SOS button below it
 * while the tour runs. What appears follows the tour's phase: the packing list is offered while
 * the tour isn't running, and navigation to the meeting point once it is. Tile handlers come from
 * the page context, except that the packing list keeps its own sheet state and takes its ticks
 * from `usePackList`. Tiles share the row's width equally, so leaving one out widens the others.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { openDm } from '@/chat/openDm';
import { listOf } from '@/core/api/record';
import { dotted } from '@/core/text/names';
import { type PageProps } from '@/events/context/context';
import { usePackList } from '@/events/page/packList';
import { firstName } from '@/people/names';
import { Pressable } from '@/platform/screen/Pressable';
import { SosButton } from '@/ride/sos/SosButton';
import { Icon, type IconName } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { C, HUE, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { CheckRow } from './CheckRow';
import { TOUR_ACCENT, type TourProps } from './tour';

type MiniTileProps = {
  icon: IconName;
  title: string;
  sub: string;
  /** What a screen reader says. */
  label: string;
  tint?: string;
  disabled?: boolean;
  onPress: () => void;
};

/**
 * The handler is wrapped so that the press event isn't passed on: callbacks such as `ctx.openMaps`
 * are called with no arguments. The default tint also applies when a caller passes undefined,
 * which the map tile relies on.
 */
const MiniTile = ({ icon, title, sub, label, tint = TOUR_ACCENT, disabled, onPress }: MiniTileProps) => (
  <Pressable
    role="button"
    aria-label={label}
    disabled={disabled}
    onPress={() => onPress()}
    style={({ pressed }) => [styles.tile, (pressed || disabled) && styles.dim]}
  >
    <Icon name={icon} size={22} color={tint} />
    <Txt kind="bodySm" weight="700" lines={1} adjustsFontSizeToFit minimumFontScale={0.8}>
      {title}
    </Txt>
    <Txt kind="note" lines={1} maxFontSizeMultiplier={1.2}>
      {sub}
    </Txt>
  </Pressable>
);

function PackList({ ctx }: PageProps) {
  // The id is what a tick is stored under. A requirement without one gets its position, such as
  // `r2` for the third, so its tick belongs to the place in the list and not to the text.
  const items = listOf(ctx.event.requirements).map(({ id, label, frequency }, i) => ({
    id: id || `r${i}`,
    label: dotted(label, frequency),
  }));
  // Both hooks run before the empty-list return below, because their order must be the same on
  // every render.
  const { done, toggle, count } = usePackList(ctx.id, items);
  const [open, setOpen] = useState(false);
  if (items.length === 0) return null;
  // One string feeds the tile, its spoken label and the foot of the sheet, so the three can't
  // disagree; two of five ticked gives «2 из 5».
  const packed = `${count} из ${items.length}`;
  return (
    <>
      <MiniTile
        icon="bag-check-outline"
        title="Снаряжение"
        sub={packed}
        label={`Список снаряжения, отмечено ${packed}`}
        onPress={() => setOpen(true)}
      />
      <AppSheet visible={open} onClose={() => setOpen(false)} title="Список снаряжения" scroll>
        <Column gap={2} style={styles.sheet}>
          {items.map(({ id, label }) => (
            <CheckRow
              key={id}
              checked={done[id] === true}
              color={HUE.green}
              spoken={label}
              onPress={() => void toggle(id)}
            >
              <Txt kind="h2" weight="500" grow style={done[id] === true && styles.packed}>
                {label}
              </Txt>
            </CheckRow>
          ))}
          <Txt kind="note" center>{`Отметки видны только Вам · ${packed}`}</Txt>
        </Column>
      </AppSheet>
    </>
  );
}

/** What a member of the tour reaches for. */
export function Tiles({ ctx, tour: { mayAct, running, booked, guide, contact } }: TourProps) {
  // Nobody else gets any tile, nor the SOS button further down, since this return comes before
  // both.
  if (!mayAct) return null;
  // The map tile is disabled only while downloading, so it can still be pressed once the map is
  // there. Its subtitle is looked up by `status`, which means a new status needs an entry in that
  // table as well.
  const { status, pct } = ctx.mapPack;
  return (
    <>
      <Row style={styles.tiles}>
        {contact ? (
          <MiniTile
            icon="chatbubble-outline"
            title={firstName(contact.name)}
            sub="организатор"
            label={`Написать организатору: ${contact.name ?? ''}`}
            onPress={() => void openDm(contact.userId)}
          />
        ) : null}
        {running && (ctx.event.locationLat || ctx.event.address) ? (
          <MiniTile
            icon="navigate-outline"
            title="Сбор"
            sub="в навигатор"
            label="Точка сбора в навигаторе"
            onPress={ctx.openMaps}
          />
        ) : null}
        <MiniTile
          icon={status === 'done' ? 'cloud-done-outline' : 'cloud-download-outline'}
          tint={status === 'done' ? HUE.green : undefined}
          title="Карта"
          sub={{ done: 'скачана', downloading: `${pct}%`, none: 'без сети' }[status]}
          label="Офлайн-карта района тура"
          disabled={status === 'downloading'}
          onPress={ctx.onDownloadMap}
        />
        {running ? null : <PackList ctx={ctx} />}
      </Row>
      {running && (booked || guide) ? <SosButton eventId={ctx.id} allowOther /> : null}
    </>
  );
}

const styles = StyleSheet.create({
  tiles: { alignItems: 'stretch' },
  tile: {
    flex: 1,
    alignItems: 'center',
    gap: 2,
    paddingHorizontal: 4,
    paddingVertical: 12,
    borderRadius: T.radius.lg,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg2,
  },
  dim: { opacity: 0.5 },
  sheet: { paddingHorizontal: 16, paddingBottom: 8 },
  packed: { color: C.mu2, textDecorationLine: 'line-through' },
});
