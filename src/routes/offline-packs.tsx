export { OfflinePacksScreen as default } from '@/maps/packScreens/OfflinePacksScreen';
