export { ProviderScreen as default } from '@/service/provider/ProviderScreen';
