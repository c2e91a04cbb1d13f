import { type ShareIntake } from './shareIntake.types';

/** A browser shares into a page only when the page is installed as an app. */
export const shareIntake: ShareIntake | null = null;
