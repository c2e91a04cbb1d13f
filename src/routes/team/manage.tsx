export { ManageTeamScreen as default } from '@/social/manage/ManageTeamScreen';
