export { AdminStepUp as default } from '@/moderation/admin/AdminStepUp';
