export { MontageConsentScreen as default } from '@/feed/post/MontageConsentScreen';
