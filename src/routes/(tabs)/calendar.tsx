export { CalendarScreen as default } from '@/events/calendar/CalendarScreen';
