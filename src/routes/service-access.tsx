export { ServiceAccessScreen as default } from '@/service/access/ServiceAccessScreen';
