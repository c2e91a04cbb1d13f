export { AdminTrackReports as default } from '@/moderation/admin/AdminTrackReports';
