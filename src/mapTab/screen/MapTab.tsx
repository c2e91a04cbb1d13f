/*
 * Builds the map screen: one map at the bottom, the tab's own controls over it, then the ride,
 * with search and sheets on top. The tab object holds the shared state; useContent turns its
 * present value into lines, badges and lists, and the children change it through the tab's
 * methods. A ride request in that state makes the controls give way and mounts the ride.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { takeRideRequest } from '@/core/dock/rideRequest';
import { useStore } from '@/core/state/store';
import { useLastPosition } from '@/trails/useLastPosition';
import { Coverable } from '@/ui/Cover';
import { C } from '@/ui/theme';

import { hidesSomething } from '../choice';
import { filledLists, peekText } from '../layers/inView';
import { PeekBar } from '../layers/PeekBar';
import { EmbeddedRide } from '../riding/EmbeddedRide';
import { MorphPanel } from '../riding/MorphPanel';
import { OwnControls } from '../riding/OwnControls';
import { StartButton } from '../riding/StartButton';
import { useRiding } from '../riding/useRiding';
import { MapSheets } from '../sheets/MapSheets';
import { SearchScreen } from '../sheets/SearchScreen';
import { createTab } from '../tab';
import { TabMap } from './TabMap';
import { TopBar } from './TopBar';
import { useContent } from './useContent';
import { useOpening } from './useOpening';

/** Trails, places and events on one map; a ride starts here, and may run here too. */
export function MapTab() {
  // One tab serves for the life of the screen. The pending request is taken in the initialiser,
  // which runs on mount and not on later renders.
  const [tab] = useState(() => createTab(takeRideRequest()));
  const now = useStore(tab.state);
  const content = useContent(now);
  const { spots, hasNoSpots, providers, awaitsProviders, loadsEvents, lines, badges, inView } = content;
  const position = useLastPosition();
  // Null keeps a list that is not there to go by apart from one that is merely empty.
  useOpening(tab, hasNoSpots ? null : spots, awaitsProviders ? null : providers, position);
  const start = useRiding(tab);

  const { request, searching } = now;
  // Undefined when nothing is in view, which leaves the bar without a press handler.
  const [firstList] = filledLists(inView);
  // The key makes a new request mount a new ride screen, with none of the last one's state.
  // MorphPanel comes after the ride so that it lies over the ride's panel while fading.
  return (
    <View style={styles.tab}>
      <Coverable
        aria-hidden={searching}
        over={
          <>
            {request ? <EmbeddedRide key={request._k} tab={tab} request={request} /> : null}
            <MorphPanel start={start} />
          </>
        }
        style={StyleSheet.absoluteFill}
      >
        <TabMap tab={tab} lines={lines} badges={badges} target={now.target} riding={request !== null} />
        <OwnControls away={request !== null}>
          <TopBar
            marked={hidesSomething(now)}
            onSearch={() => tab.change({ searching: true })}
            onLayers={tab.openLayers}
          />
          <PeekBar
            text={peekText(inView, spots, now.zoom)}
            onPress={firstList && (() => tab.open({ kind: 'onscreen', tab: firstList }))}
          />
          <StartButton start={start} />
        </OwnControls>
      </Coverable>
      {searching ? <SearchScreen tab={tab} providers={providers} /> : null}
      <MapSheets
        tab={tab}
        now={now}
        providers={providers}
        inView={inView}
        position={position ?? null}
        loadsEvents={loadsEvents}
      />
    </View>
  );
}

const styles = StyleSheet.create({ tab: { flex: 1, overflow: 'hidden', backgroundColor: C.bg } });
