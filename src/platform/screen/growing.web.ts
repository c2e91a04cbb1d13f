import { type Growing } from './growing.types';

export const growing = { fieldSizing: 'content' } as Growing;
