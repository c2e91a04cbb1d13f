/*
 * Sets a date field and a time field side by side for the new-card forms. Each hands over only the
 * part that changed, so the parent must merge it into its form.
 */
import { useToday } from '@/core/load/renewed';
import { DateField, Row2, TimeField } from '@/ui/form';

type Moment = { day: string; time: string };

/** A moment from today on. */
export function DayAndTime({
  day,
  time,
  onChange,
}: Moment & { onChange: (changed: Partial<Moment>) => void }) {
  const today = useToday();
  return (
    <Row2>
      <DateField
        label="Дата"
        value={day}
        minimumDate={today}
        onChange={(day) => onChange({ day })}
        style={{ flex: 1 }}
      />
      <TimeField label="Время" value={time} onChange={(time) => onChange({ time })} style={{ flex: 1 }} />
    </Row2>
  );
}
