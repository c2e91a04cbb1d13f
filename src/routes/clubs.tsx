export { ClubsScreen as default } from '@/social/catalogue/ClubsScreen';
