export { AmazfitScreen as default } from '@/profile/watches/AmazfitScreen';
