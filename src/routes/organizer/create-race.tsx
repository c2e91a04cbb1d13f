export { CreateRaceScreen as default } from '@/organizer/create/race/CreateRaceScreen';
