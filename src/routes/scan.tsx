export { ScanScreen as default } from '@/profile/scan/ScanScreen';
