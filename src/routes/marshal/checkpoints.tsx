export { MarshalCheckpointsScreen as default } from '@/marshal/checkpoints/MarshalCheckpointsScreen';
