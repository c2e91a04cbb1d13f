export { LegalDocScreen as default } from '@/legal/LegalDocScreen';
