export { GarageDetailScreen as default } from '@/garage/vehicle/GarageDetailScreen';
