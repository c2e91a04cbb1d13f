export { promptPush, refreshPushIfGranted, requestPushAfterOptIn, setupPushNavigation } from '@/core/push';
export { PushPrimeHost } from './PushPrimeHost';
