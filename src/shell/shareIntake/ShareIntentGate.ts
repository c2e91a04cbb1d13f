import { useEffect } from 'react';
import { AppState } from 'react-native';

import { onTokenChange } from '@/core/api/token';

import { takeUpShare } from './intake';

/** Draws nothing. The root layout mounts it once: a share starts the app, or brings it back to the front. */
export function ShareIntentGate() {
  useEffect(() => {
    const take = () => void takeUpShare();
    take();
    const forgetToken = onTokenChange(take);
    const subscription = AppState.addEventListener('change', (state) => {
      if (state === 'active') take();
    });
    return () => {
      forgetToken();
      subscription.remove();
    };
  }, []);
  return null;
}
