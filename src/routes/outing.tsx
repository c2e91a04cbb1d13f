export { OutingScreen as default } from '@/activity/outing/OutingScreen';
