export { Teams as default } from '@/social/hub/TeamsHubScreen';
