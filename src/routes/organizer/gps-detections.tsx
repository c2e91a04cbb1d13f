export { GpsDetectionsScreen as default } from '@/organizer/timing/monitors/GpsDetectionsScreen';
