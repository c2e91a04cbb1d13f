export { DocumentsScreen as default } from '@/profile/documents/DocumentsScreen';
