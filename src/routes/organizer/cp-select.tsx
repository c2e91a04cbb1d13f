export { CpSelectScreen as default } from '@/organizer/timing/checkpoints/CpSelectScreen';
