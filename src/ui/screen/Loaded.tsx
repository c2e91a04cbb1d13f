import { type ReactNode } from 'react';
import { View } from 'react-native';

import { type ApiError } from '@/core/api/error';
import { type Query } from '@/core/load/useApi';

import { LoadFailed } from '../LoadFailed';
import { LuxEmpty, ShimmerList } from '../lux';
import { errorText } from '../sheets';

type LoadedProps<T> = {
  query: Pick<Query<T>, 'data' | 'error' | 'loading' | 'reload'>;
  placeholder?: ReactNode;
  /** The texts of the failure, or a view of the screen's own. */
  failed?: { title?: string | null; sub?: string | null } | ((error: ApiError) => ReactNode);
  /** The title for a 404. Without it, that is a failure like the others. */
  notFound?: string;
  children: (data: T) => ReactNode;
};

/** The data when there is some, however old; until then a placeholder, or why there is none. */
export function Loaded<T>({ query, placeholder, failed, notFound, children }: LoadedProps<T>) {
  if (query.data !== undefined) return children(query.data);
  const error = query.error as ApiError | null;
  if (!error) {
    return (
      placeholder ?? (
        <View style={{ paddingHorizontal: 16, paddingTop: 6 }}>
          <ShimmerList count={4} />
        </View>
      )
    );
  }
  if (typeof failed === 'function') return failed(error);
  if (error.status === 404 && notFound) return <LuxEmpty icon="search-outline" title={notFound} />;
  // A server that has answered is no reason to check the connection.
  const sub = error.status ? errorText(error) : undefined;
  return <LoadFailed sub={sub} {...failed} busy={query.loading} onRetry={query.reload} />;
}
