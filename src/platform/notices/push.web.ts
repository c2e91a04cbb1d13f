import { type Push } from './push.types';

/** No push reaches a page. Its own notices are another matter: see notices.web.ts. */
export const push: Push = {
  available: false,
  showWhileInFront: () => {},
  openChannel: async () => {},
  token: () => Promise.reject(new Error('No pushes in a browser')),
  leave: async () => {},
  clearShade: async () => {},
  setBadge: async () => {},
  onReceived: () => {},
  onTapped: () => {},
  lastTapped: () => null,
  forgetLastTapped: () => {},
};
