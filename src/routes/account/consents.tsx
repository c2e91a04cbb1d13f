export { ConsentsScreen as default } from '@/profile/consents/ConsentsScreen';
