export { CreateHub as default } from '@/hubs/CreateHub';
