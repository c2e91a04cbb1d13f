import { type BackgroundTasks } from './backgroundTasks.types';

/** A browser runs a page only while it is open: nothing is ever called. */
export const backgroundTasks: BackgroundTasks = {
  defineLocation: () => {},
  startLocation: () => Promise.reject(new Error('No background location in a browser')),
  stopLocation: async () => {},
  locationRuns: async () => false,
  definePush: () => {},
  onPushType: () => {},
};
