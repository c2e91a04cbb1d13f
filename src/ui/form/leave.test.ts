import { act, renderHook } from '@testing-library/react-native';

import { isAnythingUnsaved } from '@/core/state/unsaved';

import { setSheetListener } from '../sheets/requests';
import { useLeaveForm } from './leave';

test.each([
  ['an untouched form', false, true, 0, true],
  ['a changed form, agreed', true, true, 1, true],
  ['a changed form, refused', true, false, 1, false],
])('leaving %s', async (_which, changed, agrees, questions, left) => {
  const leave = jest.fn();
  const asked = jest.fn();
  const stop = setSheetListener((request) => {
    asked();
    if (agrees && request.kind === 'confirm') request.onConfirm?.();
    request.onGone?.();
  });
  const { result } = renderHook(() => useLeaveForm(changed, leave));
  expect(isAnythingUnsaved()).toBe(changed);
  await act(async () => result.current());
  stop();
  expect(asked).toHaveBeenCalledTimes(questions);
  expect(leave).toHaveBeenCalledTimes(left ? 1 : 0);
});
