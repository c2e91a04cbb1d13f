import { Linking } from 'react-native';

import { type OpenOtherApp } from './otherApps.types';

export const openOtherApp: OpenOtherApp = (link) => Linking.openURL(link);
