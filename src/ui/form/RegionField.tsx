/*
 * Adds an error text below `CityTimezoneField` and has the region filled in from the meeting
 * point: `autoFromPoint` is set after the spread and left out of the props' type.
 */
import { type StyleProp, View, type ViewStyle } from 'react-native';

import { CityTimezoneField, type CityTimezoneFieldProps } from './CityTimezoneField';
import { FieldError } from './fields';

type RegionFieldProps = Omit<CityTimezoneFieldProps, 'autoFromPoint'> & {
  error?: string | null;
  style?: StyleProp<ViewStyle>;
};

/** The region and the time zone in an event's form. */
export const RegionField = ({ error, style, ...field }: RegionFieldProps) => (
  <View style={style}>
    <CityTimezoneField {...field} autoFromPoint />
    <FieldError text={error} />
  </View>
);
