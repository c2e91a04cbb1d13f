export { NewsDetail as default } from '@/feed/news/NewsDetail';
