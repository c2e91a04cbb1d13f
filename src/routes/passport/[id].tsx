export { PassportScreen as default } from '@/passport/page/PassportScreen';
