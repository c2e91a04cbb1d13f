export { OrganizerLayout as default } from '@/shell/OrganizerLayout';
