import { readJson, writeJson } from '@/core/state/jsonFile';
import { newestWriter } from '@/core/state/serial';
import { notices } from '@/platform/notices/notices';
import { push } from '@/platform/notices/push';
import { documents } from '@/platform/storage/files';

import { registerPushToken } from './registration';

// When the rider is asked to switch notifications on: after committing to something, not too often, and never again
// once the phone's settings have been offered twice.

/** What the rider has just done: closed a ride's summary, joined something, asked to be reminded of a race. */
export type PushTrigger = 'ride' | 'event' | 'watch';
/** "settings": the system shows its question no more, only the phone's settings can help. */
export type PushPrompt = { trigger: PushTrigger; variant: 'ask' | 'settings' };

type PushPrimeState = { lastPromptTs?: number; settingsShown?: number };

const FILE = 'push-prime.json';
const SPACING_MS = 3 * 24 * 3_600_000;
const SETTINGS_TIMES = 2;

let reading: Promise<PushPrimeState> | undefined;
const readState = (): Promise<PushPrimeState> =>
  (reading ??= readJson<PushPrimeState>(documents, FILE)
    .catch(() => null)
    .then((state) => state ?? {}));
const writeState = newestWriter((state: PushPrimeState) => writeJson(documents, FILE, state));

let host: ((prompt: PushPrompt) => void) | null = null;

/** The newest host shows the prompts. Returns the function that gives the place up. */
export function hostPushPrompts(show: (prompt: PushPrompt) => void): () => void {
  host = show;
  return () => {
    if (host === show) host = null;
  };
}

async function raise(prompt: PushPrompt, state: PushPrimeState): Promise<void> {
  if (prompt.variant === 'settings') {
    const shown = state.settingsShown ?? 0;
    if (!push.available || shown >= SETTINGS_TIMES) return; // a browser has no such page to open
    state.settingsShown = shown + 1;
  }
  state.lastPromptTs = Date.now();
  await writeState(state).catch(() => {});
  host?.(prompt);
}

/** Explains what notifications bring, when it is time to. Never rejects. */
export async function promptPush(trigger: PushTrigger): Promise<void> {
  try {
    const permission = await notices.permission();
    if (permission === 'granted') return void registerPushToken();
    const state = await readState();
    if (state.lastPromptTs && Date.now() - state.lastPromptTs < SPACING_MS) return;
    await raise({ trigger, variant: permission === 'refused' ? 'settings' : 'ask' }, state);
  } catch {
    // A question that is not asked harms nobody.
  }
}

/** The system's own question. Never rejects. */
export async function askForPush(): Promise<void> {
  if (await notices.askPermission().catch(() => false)) void registerPushToken();
}

/** For somebody who has just asked for messages: no explanation, and no waiting for days. Never rejects. */
export async function requestPushAfterOptIn(): Promise<void> {
  try {
    const permission = await notices.permission();
    if (permission === 'granted') void registerPushToken();
    else if (permission === 'askable') await askForPush();
    else await raise({ trigger: 'ride', variant: 'settings' }, await readState());
  } catch {
    // As above.
  }
}
