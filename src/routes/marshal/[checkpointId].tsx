export { MarshalCheckpointScreen as default } from '@/marshal/scanner/screens';
