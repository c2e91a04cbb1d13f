export { TeamMerchScreen as default } from '@/social/merch/TeamMerchScreen';
