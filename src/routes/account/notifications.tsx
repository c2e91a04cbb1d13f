export { NotificationSettings as default } from '@/profile/settings/NotificationSettings';
