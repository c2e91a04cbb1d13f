import { type StyleProp, type ViewStyle } from 'react-native';

import { wholeNumber } from '@/core/text/numbers';
import { type EventRecord } from '@/events/records/event';
import { Button } from '@/ui/controls/Button';
import { Row } from '@/ui/layout';

import { raceDays } from '../rules/days';

/** The race day that a route's query asks for. */
export const dayOfQuery = (day: string | string[] | undefined): number =>
  wholeNumber([day].flat()[0] ?? '') || 1;

/** The day that is ridden at that moment, of the two that are timed. */
export const timedDay = (event: EventRecord, at?: number): number =>
  Math.min(2, raceDays(event, 2, at).startListDay);

type DayTabsProps = {
  day: number;
  onChange: (day: number) => void;
  /** No wider than their words. */
  compact?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** Two, however long the race is: only two days are timed. */
export const DayTabs = ({ day, onChange, compact, style }: DayTabsProps) => (
  <Row style={style}>
    {[1, 2].map((one) => (
      <Button
        key={one}
        small
        grow={!compact}
        label={`День ${one}`}
        look={one === day ? 'tinted' : 'plain'}
        selected={one === day}
        onPress={() => onChange(one)}
      />
    ))}
  </Row>
);
