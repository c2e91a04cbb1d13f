export { RideScreen as default } from '@/ride/RideScreen';
