import { type HasGyroscope } from './sensors.types';

export const hasGyroscope: HasGyroscope = async () => 'Gyroscope' in window;
