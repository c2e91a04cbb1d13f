export { EditRaceScreen as default } from '@/organizer/create/race/EditRaceScreen';
