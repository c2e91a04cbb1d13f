import { AccessibilityInfo, BackHandler } from 'react-native';

import { type Overlay } from './overlay.types';

const onBackButton: Overlay['onBackButton'] = (listener) => {
  const subscription = BackHandler.addEventListener('hardwareBackPress', () => {
    listener();
    return true;
  });
  return () => subscription.remove();
};

export const overlay: Overlay = {
  onBackButton,
  onDismissKey: onBackButton,
  takeFocus: () => () => {},
  shut: () => () => {}, // a property of the view does it
  readFrom: (text) => AccessibilityInfo.sendAccessibilityEvent(text, 'focus'),
  timeToAct: () => AccessibilityInfo.getRecommendedTimeoutMillis(0),
  keepPullDown: () => () => {},
  dropClick() {}, // the system ends the button's touch when the drag begins
};
