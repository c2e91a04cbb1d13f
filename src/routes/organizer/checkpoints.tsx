export { CheckpointsScreen as default } from '@/organizer/timing/checkpoints/CheckpointsScreen';
