export { AdminNews as default } from '@/feed/news/AdminNews';
