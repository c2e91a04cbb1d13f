export { MapTab as default } from '@/mapTab/screen/MapTab';
