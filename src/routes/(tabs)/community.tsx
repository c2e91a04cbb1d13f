export { CommunityTab as default } from '@/hubs/CommunityTab';
