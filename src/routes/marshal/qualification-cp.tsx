export { QualificationMarshalScreen as default } from '@/marshal/scanner/screens';
