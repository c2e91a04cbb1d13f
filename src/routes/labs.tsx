export { LabsScreen as default } from '@/shell/diagnostics/LabsScreen';
