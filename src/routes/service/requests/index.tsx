export { ServiceRequests as default } from '@/service/requests/ServiceRequests';
