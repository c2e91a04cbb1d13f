import { versionBelow } from '@/core/session/versions';

export type VersionGateReply = {
  /** The lowest version that the server still works with: "2.6.1". */
  minVersion?: string;
  /** What a blocked rider reads. */
  message?: string;
  /** The app's page in the store. */
  android?: string;
};

export type Block = { message: string; store: string };

const OUTDATED = 'Эта версия приложения устарела. Обновите приложение, чтобы продолжить.';

/** What the server's answer means for an installation: null lets it in. */
export const blockOf = (reply: VersionGateReply, installed: string | null): Block | null =>
  versionBelow(installed, reply.minVersion)
    ? { message: reply.message || OUTDATED, store: reply.android || '' }
    : null;
