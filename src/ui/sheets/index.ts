export { type ActionOptions, runAction, useAction } from './action';
export { afterSheet, sheetGone } from './afterSheet';
export { ActionSheetHost } from './ActionSheetHost';
export { errorText } from './errorText';
export {
  type ActionItem,
  type ActionsOptions,
  type ConfirmOptions,
  type InfoOptions,
  openActions,
  openConfirm,
  openInfo,
  openPermission,
  openPrompt,
  type PromptOptions,
  type SheetTone,
} from './requests';
export { showError, showToast, type ToastAction, type ToastOptions, type ToastTone } from './toasts';
