export { ServiceRecordScreen as default } from '@/garage/journal/ServiceRecordScreen';
