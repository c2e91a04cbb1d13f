export { FinanceScreen as default } from '@/social/account/FinanceScreen';
