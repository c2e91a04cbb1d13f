import { type ProAchievement } from '../records';

export const MOST_ENTRIES = 6;
export const TITLE_MAX = 60;
export const DESC_MAX = 200;

/** What is saved: an entry without a title is none. */
export const listToSave = (entries: readonly ProAchievement[]) =>
  entries
    .map(({ title, desc }) => ({ title: (title ?? '').trim(), desc: (desc ?? '').trim() }))
    .filter(({ title }) => title);
