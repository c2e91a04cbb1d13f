export { type DateValue } from './calendar';
export { DateEntry, type DateEntryProps } from './DateEntry';
export { RuPicker } from './RuPicker';
export { clockText, timeValue } from './clock';
