export { ModeratorEventScreen as default } from '@/organizer/race/admission/ModeratorEventScreen';
