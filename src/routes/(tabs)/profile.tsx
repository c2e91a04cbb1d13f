export { ProfileTab as default } from '@/hubs/ProfileTab';
