export { SpotScreen as default } from '@/trails/spot/SpotScreen';
