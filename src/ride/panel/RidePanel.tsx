/*
 * Decides which form the ride panel takes and supplies that form with its measures and callbacks.
 * Phase, orientation and the rider's last choice select Preparation, CompactCard or FullPanel, and
 * PanelFrame places the result at the bottom, in a column or in a corner. A finished drag goes
 * through `formAfter`, which keeps the form, changes it or leaves the screen. Callbacks pass
 * through `useSteady`, so the forms get the same functions on each render while the newest
 * handlers run.
 */
import { useEffect, useMemo, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSharedValue } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { haptic } from '@/platform/device/haptics';

import { isFreeRide } from '../context';
import { useChosenTiles } from '../figures/chosenTiles';
import { useFigures } from '../figures/useFigures';
import { GuideBanner } from '../route/GuideRow';
import { type RidePanelProps } from '../state';
import { CompactCard } from './CompactCard';
import { columnWidth, formAfter, isTight, type PanelForm } from './form';
import { FullPanel } from './FullPanel';
import { PanelFrame } from './PanelFrame';
import { Preparation } from './Preparation';
import { useSteady } from './steady';

/** Wider lines would tear a figure from its neighbours. */
const WIDEST = 560;

/** What the rider touches: the start before a recording; the figures, the pause and the stop during it. */
export function RidePanel(props: RidePanelProps) {
  const { phase, unified, landscape } = props;
  const insets = useSafeAreaInsets();
  const window = useWindowDimensions();
  const chosen = useChosenTiles();
  const figures = useFigures(props);

  // Upright and in landscape the rider chooses apart: turning the phone back brings back the form that was left.
  const [form, setForm] = useState<PanelForm>('full');
  const [isAside, setAside] = useState(false);
  const preparing = phase === 'PREPARING';
  // The stored choice is ignored while preparing, not erased. In landscape the compact card also
  // needs `unified`.
  const compact = !preparing && (landscape ? unified && isAside : form === 'compact');

  const change = (next: PanelForm) => {
    setForm(next);
    haptic('selection');
  };
  const { onStart, onStop, onTogglePause, onChooseVehicle, onInvite, onExit, onCover } = props;
  const { onChooseRoute, onShowWarnings, onLock, onCallHelp } = props;
  // `useSteady` takes its names from the first render, so a callback must be in this object from
  // the start.
  const act = useSteady({
    onChooseRoute,
    onShowWarnings,
    onLock,
    onCallHelp,
    onStart,
    onStop,
    onTogglePause,
    onChooseVehicle,
    onInvite,
    onExit,
    onCover,
    onCollapse: () => setAside(true),
    onExpand: () => (landscape ? setAside(false) : change('full')),
    onDrop(dy: number, speed: number) {
      const next = formAfter(form, dy, speed);
      // Leaving keeps `form` as it was and gives no haptic.
      if (next === 'left') onExit();
      else if (next !== form) change(next);
    },
  });
  const offset = useSharedValue(0);
  const drag = useMemo(
    () => (landscape || preparing ? null : { offset, onDrop: act.onDrop }),
    [landscape, preparing, offset, act],
  );

  const gone = phase === 'FINISHED';
  // Without a frame on the screen nothing else reports that the map is uncovered.
  useEffect(() => {
    if (gone) act.onCover({ bottom: 0, right: 0 });
  }, [gone, act]);
  // Stands after all the hooks, which React needs in the same order on each render.
  if (gone) return null;

  const column = landscape && !compact ? columnWidth(window.width, insets.right) : 0;
  // A 1000 px window with a 44 px inset has a column of 404 and content of 332. Upright, 390 gives
  // 350.
  const width = landscape ? column - insets.right - 28 : Math.min(window.width - 40, WIDEST);
  // Preparing counts as a row even with no guide. A free ride being prepared has 2, so it is tight
  // below 520 + 128 = 648 px.
  const rows = Number(isFreeRide(props.kind, props.context)) + Number(preparing || props.guide !== null);
  const tight = landscape || isTight(window.height - insets.top - insets.bottom, rows);
  // `act` comes after `props` so that the steady callbacks replace the raw ones of the same name.
  const panel = { ...props, ...act, figures, chosen, drag, width, tight };
  return (
    <PanelFrame
      place={!landscape ? 'bottom' : compact ? 'corner' : 'column'}
      width={column}
      bare={compact}
      tight={tight}
      offset={offset}
      above={compact && props.guide?.away ? <GuideBanner line={props.guide} /> : null}
      onCover={act.onCover}
    >
      <View style={!landscape && styles.upright}>
        {preparing ? (
          <Preparation {...panel} />
        ) : compact ? (
          <CompactCard {...panel} />
        ) : (
          <FullPanel {...panel} />
        )}
      </View>
    </PanelFrame>
  );
}

const styles = StyleSheet.create({
  upright: { width: '100%', maxWidth: WIDEST, alignSelf: 'center' },
});
