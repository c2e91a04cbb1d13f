export { EventsWebAlias as default } from '@/shell/aliases';
