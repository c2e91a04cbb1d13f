import { type IgnoreClickAfterDrag } from './dragClick.types';

export const ignoreClickAfterDrag: IgnoreClickAfterDrag = () => {};
