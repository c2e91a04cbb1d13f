export { GarminScreen as default } from '@/profile/watches/GarminScreen';
