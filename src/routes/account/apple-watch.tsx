export { AppleWatchScreen as default } from '@/profile/watches/AppleWatchScreen';
