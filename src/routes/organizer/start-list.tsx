export { StartListScreen as default } from '@/organizer/race/startList/StartListScreen';
