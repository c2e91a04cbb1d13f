import { useLocalSearchParams } from 'expo-router';

import { MarshalFixation } from './MarshalFixation';

function usePost() {
  const { eventId = '', checkpointId = '' } = useLocalSearchParams();
  return { eventId: String(eventId), checkpointId: String(checkpointId) };
}

export const MarshalCheckpointScreen = () => <MarshalFixation {...usePost()} mode="race" />;

export const QualificationMarshalScreen = () => <MarshalFixation {...usePost()} mode="qualification" />;
