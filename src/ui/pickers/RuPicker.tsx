import { DateEntry, type DateEntryProps } from './DateEntry';
import { TimeEntry, type TimeEntryProps } from './TimeEntry';

type RuPickerProps = ({ mode?: 'date' } & DateEntryProps) | ({ mode: 'time' } & TimeEntryProps);

/** The one way to ask for a date or a time of day. Only an explicit choice is reported. */
export function RuPicker(props: RuPickerProps) {
  if (props.mode === 'time') {
    const { mode, ...time } = props;
    return <TimeEntry {...time} />;
  }
  const { mode, ...date } = props;
  return <DateEntry {...date} />;
}
