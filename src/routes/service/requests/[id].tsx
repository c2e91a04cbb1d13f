export { ServiceRequestScreen as default } from '@/service/requests/ServiceRequestScreen';
