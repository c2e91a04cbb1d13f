export { ManageRaceScreen as default } from '@/organizer/race/console/ManageRaceScreen';
