export { GarageTab as default } from '@/hubs/GarageTab';
