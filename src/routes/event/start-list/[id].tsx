export { ParticipantStartListScreen as default } from '@/race/startList/ParticipantStartListScreen';
