import { Redirect, useLocalSearchParams } from 'expo-router';
import { View } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';

// Short public paths and old addresses. Each gives way to the full screen, so that "back" never meets it.

type Id = { id?: string | string[] };

/** "/e/…", "/p/…" and "/t/…" stand in share texts: only what an id can look like gets through. */
const shortTarget = (folder: string, { id }: Id) =>
  typeof id === 'string' && /^[A-Za-z0-9_-]+$/.test(id) ? `${folder}/${id}` : '/';

export const shortEventTarget = (params: Id) => shortTarget('/event', params);

export const eventTarget = ({ id }: Id) => (typeof id === 'string' && id ? apiPath`/event/${id}` : '/');

export function ShortEventAlias() {
  return <Redirect href={shortEventTarget(useLocalSearchParams<Id>())} />;
}

export function ShortPostAlias() {
  return <Redirect href={shortTarget('/posts', useLocalSearchParams<Id>())} />;
}

export function ShortTeamAlias() {
  return <Redirect href={shortTarget('/team', useLocalSearchParams<Id>())} />;
}

export function CreatePostRedirect() {
  return <Redirect href={{ pathname: '/create', params: { ...useLocalSearchParams(), tab: 'post' } }} />;
}

export function CreateStoryRedirect() {
  return <Redirect href={{ pathname: '/create', params: { ...useLocalSearchParams(), tab: 'story' } }} />;
}

export function EventsWebAlias() {
  return <Redirect href={eventTarget(useLocalSearchParams<Id>())} />;
}

export const EventsMapRedirect = () => <Redirect href="/tracks-map?layer=events" />;

export function FriendProfileRedirect() {
  const { id } = useLocalSearchParams<{ id?: string }>();
  if (id) return <Redirect href={apiPath`/passport/${id}`} />;
  return (
    <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: C.bg }}>
      <Spinner color={C.acc} />
    </View>
  );
}

export const FriendsRedirect = () => <Redirect href="/teams?tab=contacts" />;
