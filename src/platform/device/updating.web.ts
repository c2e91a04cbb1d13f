/*
 * The browser has no over-the-air updates, so the answer is constant.
 */
import { type UseIsUpdating } from './updating.types';

export const useIsUpdating: UseIsUpdating = () => false;
