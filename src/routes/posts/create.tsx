export { CreatePostRedirect as default } from '@/shell/aliases';
