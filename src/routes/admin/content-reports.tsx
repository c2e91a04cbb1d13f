export { AdminContentReports as default } from '@/moderation/admin/AdminContentReports';
