export { AdminPostReports as default } from '@/moderation/admin/AdminPostReports';
