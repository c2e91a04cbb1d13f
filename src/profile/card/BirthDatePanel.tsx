import { DateEntry, type DateEntryProps } from '@/ui/pickers';

const EARLIEST = new Date(1920, 0, 1);
const USUAL_AGE = 30;

type BirthDatePanelProps = Pick<DateEntryProps, 'visible' | 'value' | 'onClose' | 'accent'> & {
  onSave: (date: Date) => void;
};

export function BirthDatePanel({ onSave, ...picker }: BirthDatePanelProps) {
  const now = new Date();
  return (
    <DateEntry
      {...picker}
      label="Дата рождения"
      minimumDate={EARLIEST}
      maximumDate={now}
      focusYear={now.getFullYear() - USUAL_AGE}
      onChange={onSave}
    />
  );
}
