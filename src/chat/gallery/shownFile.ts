import { type Id, type Sent } from '@/core/api/record';

import { type ChatMediaKind } from '../records';

/** What is shown or saved: a message's file, an entry of the chat's lists, or a file that is still being sent. */
export type ShownFile = Sent<{
  id: Id;
  lid: string;
  kind: ChatMediaKind;
  /** On the server. */
  url: string;
  thumbUrl: string;
  /** On the phone. */
  uri: string;
  name: string;
  size: number;
  durationS: number;
}>;
