/*
 * Draws the system's activity indicator in the accent colour unless props override it.
 */
import { ActivityIndicator, type ActivityIndicatorProps } from 'react-native';

import { C } from './theme';

export const Spinner = (props: ActivityIndicatorProps) => (
  <ActivityIndicator aria-label="Загружаем…" color={C.acc} {...props} />
);
