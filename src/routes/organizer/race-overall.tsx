export { RaceOverallScreen as default } from '@/organizer/race/results/RaceOverallScreen';
