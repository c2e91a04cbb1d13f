import { setDockHidden } from '@/core/dock/dock';
import { openRide } from '@/core/dock/rideRequest';
import { isRideInMapOn } from '@/core/session/unifiedMap';
import { createStore } from '@/core/state/store';
import { haptic } from '@/platform/device/haptics';
import { isLiveActive } from '@/recording';

// From a press on the start button to the ride: three lights, then the button grows into the ride's panel.

const LIGHT_MS = 330;
const GREEN_MS = 140;
const REQUEST_MS = 300;
const SETTLE_MS = 220;
const PATIENCE_MS = 1500;
const FADE_MS = 200;

/** 3 is all green. */
export type Lights = 0 | 1 | 2 | 3;
/** While it fades, `height` is that of the ride's panel beneath, if there is one. */
export type Morph = { step: 'grows' | 'fades'; height?: number };

export type Start = ReturnType<typeof createStart>;

export function createStart(isEmbedded: () => boolean) {
  const lights = createStore<Lights>(0);
  const morph = createStore<Morph | null>(null);
  let timers: ReturnType<typeof setTimeout>[] = [];
  const after = (ms: number, work: () => void) => void timers.push(setTimeout(work, ms));

  /** A ride that has come minds the dock itself. */
  function removePanel(): void {
    morph.set(null);
    if (!isEmbedded()) setDockHidden(false);
  }

  function clearGo(): void {
    timers.forEach(clearTimeout);
    timers = [];
    lights.set(0);
    if (morph.get()) removePanel();
  }

  function runMorph(reducedMotion: boolean): void {
    if (reducedMotion || !isRideInMapOn()) return openRide({ autostart: 1 });
    morph.set({ step: 'grows' });
    setDockHidden(true);
    after(REQUEST_MS, () => openRide({ autostart: 1 }));
    after(PATIENCE_MS, () => {
      if (morph.get()?.step !== 'grows') return;
      morph.set({ step: 'fades' });
      after(FADE_MS, removePanel);
    });
  }

  function light(step: Lights): void {
    lights.set(step);
    haptic(step === 3 ? 'success' : 'selection');
  }

  return {
    lights,
    morph,
    clearGo,

    onStartPress(reducedMotion: boolean): void {
      if (morph.get()) return; // the button still lies beneath the panel, which takes no touches
      const wasCounting = lights.get() > 0;
      clearGo();
      if (isLiveActive()) return openRide();
      if (wasCounting) return haptic('light');
      light(1);
      after(LIGHT_MS, () => light(2));
      after(2 * LIGHT_MS, () => light(3));
      after(2 * LIGHT_MS + GREEN_MS, () => {
        lights.set(0);
        runMorph(reducedMotion);
      });
    },

    /** The ride has told how high its panel is. */
    settle(height: number): void {
      if (morph.get()?.step !== 'grows' || height <= 0) return;
      morph.set({ step: 'fades', height });
      after(SETTLE_MS, removePanel);
    },
  };
}
