export { EventScreen as default } from '@/hubs/EventScreen';
