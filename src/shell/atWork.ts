import { isScannerOpen } from '@/marshal/atWork';
import { isLiveActive } from '@/recording';

/** A ride is being recorded, or a marshal stands at his scanner: the app neither starts over nor shuts anybody out. */
export const isAtWork = (): boolean => isLiveActive() || isScannerOpen();
