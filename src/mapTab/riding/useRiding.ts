import { useCallback, useEffect, useState } from 'react';

import { subscribeRideRequest, takeRideRequest } from '@/core/dock/rideRequest';
import { useScreenFocus } from '@/core/load/screenFocus';

import { type Tab } from '../tab';
import { createStart, type Start } from './start';

/** Takes the rides that are asked for anywhere in the app, and gives the tab its own way to start one. */
export function useRiding(tab: Tab): Start {
  const [start] = useState(() => createStart(() => tab.state.get().request !== null));

  useEffect(() => {
    const take = () => {
      const request = takeRideRequest();
      if (!request) return;
      tab.change({ sheet: null, searching: false });
      tab.embed(request);
    };
    take();
    return subscribeRideRequest(take);
  }, [tab]);

  useScreenFocus(
    useCallback(() => {
      tab.embed(takeRideRequest());
      return start.clearGo;
    }, [tab, start]),
  );

  useEffect(
    () => tab.overlay.subscribe(() => start.settle(tab.overlay.get()?.bottomInset ?? 0)),
    [tab, start],
  );
  return start;
}
