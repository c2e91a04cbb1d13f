import { Stack } from 'expo-router';

export const OrganizerLayout = () => <Stack screenOptions={{ headerShown: false }} />;
