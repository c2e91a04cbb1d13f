import { type CanBlur } from './blur.types';

export const canBlur: CanBlur = false;
