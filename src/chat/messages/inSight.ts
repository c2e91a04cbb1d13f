import { createContext } from 'react';

import { createStore, type Store } from '@/core/state/store';

/** A flick past a video starts no player. */
export const VIEWABLE = { itemVisiblePercentThreshold: 1, minimumViewTime: 100 };

type Keys = ReadonlySet<string> | null;

/** The keys of the rows that their list shows now. Outside of a list, as in the menu's copy, it is null: all are seen. */
export const RowsInSight = createContext<Store<Keys>>(createStore<Keys>(null));
