export { ProfileScreen as default } from '@/profile/pane/ProfileScreen';
