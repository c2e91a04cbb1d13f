export { CreateTeamScreen as default } from '@/social/catalogue/CreateTeamScreen';
