export { TeamScreen as default } from '@/social/club/TeamScreen';
