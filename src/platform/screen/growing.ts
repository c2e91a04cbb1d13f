import { type Growing } from './growing.types';

/** A phone's input grows by itself. */
export const growing: Growing = null;
