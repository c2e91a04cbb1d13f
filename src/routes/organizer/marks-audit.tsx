export { MarksAuditScreen as default } from '@/organizer/timing/monitors/MarksAuditScreen';
