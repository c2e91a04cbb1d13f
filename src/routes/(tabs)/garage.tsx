export { GarageScreen as default } from '@/hubs/GarageTab';
