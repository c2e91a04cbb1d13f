/* eslint-disable @typescript-eslint/no-require-imports -- one that is missing must throw when it is asked for, not when the app starts */

/** What the views of the app are drawn and moved with: a build may lack one. */
export const displayLibraries = {
  svg: () => require('react-native-svg') as typeof import('react-native-svg'),
  reanimated: () => require('react-native-reanimated') as typeof import('react-native-reanimated'),
  haptics: () => require('expo-haptics') as typeof import('expo-haptics'),
  'linear-gradient': () => require('expo-linear-gradient') as typeof import('expo-linear-gradient'),
  sensors: () => require('../device/sensors') as typeof import('../device/sensors'),
  image: () => require('expo-image') as typeof import('expo-image'),
  blur: () => require('./blur') as typeof import('./blur'),
};
