export { TracksMapScreen as default } from '@/trails/map/TracksMapScreen';
