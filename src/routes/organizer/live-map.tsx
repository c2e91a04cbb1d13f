export { LiveMapScreen as default } from '@/organizer/timing/monitors/LiveMapScreen';
