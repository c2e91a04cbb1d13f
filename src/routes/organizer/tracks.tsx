export { TracksScreen as default } from '@/organizer/timing/tracks/TracksScreen';
