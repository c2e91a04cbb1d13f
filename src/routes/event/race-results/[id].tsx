export { ParticipantRaceResultsScreen as default } from '@/race/results/ParticipantRaceResultsScreen';
