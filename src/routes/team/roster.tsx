export { TeamRosterScreen as default } from '@/social/manage/TeamRosterScreen';
