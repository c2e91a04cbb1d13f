export { type PushData } from '@/platform/notices/push.types';
export { clearAppBadge, syncAppBadge } from './badge';
export { promptPush, type PushTrigger, requestPushAfterOptIn } from './prime';
export {
  keepPushLeft,
  leavePush,
  type PushRegistration,
  refreshPushIfGranted,
  registerPushToken,
} from './registration';
export { onPushReceived, setupPushNavigation } from './taps';
