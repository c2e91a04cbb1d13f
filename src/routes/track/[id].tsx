export { TrackDetailScreen as default } from '@/trails/track/TrackDetailScreen';
