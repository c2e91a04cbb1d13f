import { type RefreshControlProps } from 'react-native';

import { RefreshControl } from '@/platform/screen/refreshControl';

import { C } from './theme';

/** Given to a scroll view or a list as its `refreshControl`: a pull down at its top loads the content anew. */
export const PullToRefresh = (props: RefreshControlProps) => (
  <RefreshControl colors={[C.acc]} tintColor={C.acc} progressBackgroundColor={C.bg3} {...props} />
);
