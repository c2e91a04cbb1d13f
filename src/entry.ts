import { startUp } from '@/shell/startUp';

startUp();
// eslint-disable-next-line @typescript-eslint/no-require-imports -- after the tasks are defined
require('expo-router/entry');
