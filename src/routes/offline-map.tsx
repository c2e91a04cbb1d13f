export { OfflineMapScreen as default } from '@/maps/packScreens/OfflineMapScreen';
