import { useEffect } from 'react';

import { getOwnerId, onOwnerChange } from '@/core/api/token';
import { createStore, useStore } from '@/core/state/store';
import { runAction } from '@/ui/sheets';

import { type ConsentRecord, readConsents, saveConsent } from './consents';

// A pulse is health data: it is kept only with a consent of its own.

export const HEALTH_POLICY_VER = 'health-1.0';

export type HealthTrigger = 'device' | 'import' | 'settings';
/** undefined until it has been read; null when the rider was never asked. */
type HealthState = ConsentRecord | null | undefined;
/** null: the rider has not answered. */
type Answer = boolean | null;
export type HealthQuestion = { trigger: HealthTrigger; answered: Promise<Answer>; end(answer: Answer): void };

const state = createStore<HealthState>(undefined);
export const healthQuestion = createStore<HealthQuestion | null>(null);
let hosts = 0;
/** Counts what makes a read that is under way out of date. */
let changes = 0;

onOwnerChange(() => {
  changes++;
  state.set(undefined);
  healthQuestion.get()?.end(null);
});

/** Never fails: after a failed read the state is what it was. */
export async function getHealthConsent(force = false): Promise<HealthState> {
  if (force || state.get() === undefined) {
    const asked = changes;
    const reply = await readConsents().catch(() => null);
    if (reply && asked === changes) state.set(reply.current?.HEALTH ?? null);
  }
  return state.get();
}

export async function setHealthConsent(granted: boolean): Promise<unknown> {
  const owner = await getOwnerId();
  const reply = await saveConsent('HEALTH', granted, HEALTH_POLICY_VER);
  if (owner === (await getOwnerId())) {
    changes++;
    state.set({ granted, at: new Date().toISOString(), policyVer: HEALTH_POLICY_VER });
  }
  return reply;
}

function ask(trigger: HealthTrigger): HealthQuestion {
  let resolve!: (answer: Answer) => void;
  const question: HealthQuestion = {
    trigger,
    answered: new Promise((settle) => (resolve = settle)),
    end(answer) {
      if (healthQuestion.get() === question) healthQuestion.set(null); // not the next one, when its save comes late
      resolve(answer);
    },
  };
  healthQuestion.set(question);
  return question;
}

/** The rider's answer, asked for when there is none yet. Whoever comes while the question is open shares it. */
export async function ensureHealthConsent(
  trigger: HealthTrigger = 'device',
  { force = false } = {},
): Promise<Answer> {
  const granted = (await getHealthConsent())?.granted;
  if (!force && typeof granted === 'boolean') return granted;
  return hosts > 0 ? (healthQuestion.get() ?? ask(trigger)).answered : null;
}

/** For the view that shows the question. Returns the function that ends it. */
export function hostHealthQuestions(): () => void {
  hosts++;
  return () => {
    if (--hosts === 0) healthQuestion.get()?.end(null);
  };
}

export function useHealthConsent() {
  const now = useStore(state);
  useEffect(() => void getHealthConsent(), []);
  return { state: now, granted: now?.granted === true, loading: now === undefined, set: setHealthConsent };
}

/** What every heart-rate switch does. The switch itself shows the stored answer. */
export async function toggleHealth(on: boolean, trigger: HealthTrigger): Promise<void> {
  if (on) return void (await ensureHealthConsent(trigger, { force: true }));
  await runAction(() => setHealthConsent(false), {
    confirm: {
      title: 'Не сохранять пульс?',
      body: 'Согласие будет отозвано, а уже сохранённые показатели пульса удалены из ваших поездок и разборов. Позиция и треки останутся.',
      confirmLabel: 'Отозвать',
      tone: 'danger',
    },
  });
}
