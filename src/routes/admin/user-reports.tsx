export { AdminUserReports as default } from '@/moderation/admin/AdminUserReports';
