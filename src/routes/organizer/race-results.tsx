export { RaceResultsScreen as default } from '@/organizer/race/results/RaceResultsScreen';
