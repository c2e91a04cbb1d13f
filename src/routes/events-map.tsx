export { EventsMapRedirect as default } from '@/shell/aliases';
