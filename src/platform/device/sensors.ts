import { hasPlatformFeatureAsync } from 'expo-device';

import { type HasGyroscope } from './sensors.types';

export const hasGyroscope: HasGyroscope = () => hasPlatformFeatureAsync('android.hardware.sensor.gyroscope');
