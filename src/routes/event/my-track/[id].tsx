export { MyTrackMapScreen as default } from '@/race/track/MyTrackMapScreen';
