export { CreateStoryRedirect as default } from '@/shell/aliases';
