export { RoleApplyScreen as default } from '@/profile/roles/RoleApplyScreen';
