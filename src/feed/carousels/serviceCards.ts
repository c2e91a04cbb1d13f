/*
 * Decides which service cards the feed offers and carries out the rider's answers. The facts and
 * the stored snoozes give a list of keys, which is remembered until the facts change or the memo
 * is dropped, and the keys are turned into cards separately. An answer saves a consent, snoozes
 * the card or starts what it promised, then drops the memo and marks the feed dirty so that the
 * choice is made anew.
 */
import { router } from 'expo-router';

import { own } from '@/core/ownKey';
import { requestPushAfterOptIn } from '@/core/push';
import { getAppConfig } from '@/core/session/appConfig';
import { notices } from '@/platform/notices/notices';
import { secureStore } from '@/platform/storage/secureStore';
import { saveConsent } from '@/profile/consents/consents';
import { type IconName } from '@/ui/Icon';
import { C, HUE } from '@/ui/theme';

import { type FeedMeta } from '../records';
import { markFeedDirty } from '../state';

// The short questions that the feed asks after its first post.

export type ServiceCardDef = Record<'key' | 'accent' | 'title' | 'text' | 'yes' | 'no', string> & {
  icon: IconName;
};

export const CARD_DEFS = {
  marketing: {
    key: 'marketing',
    accent: C.acc,
    icon: 'notifications',
    title: 'Новости клуба',
    text: 'Анонсы стартов рядом, клубные акции и фишки. Отключить можно в Аккаунте.',
    yes: 'Хочу',
    no: 'Не сейчас',
  },
  notif: {
    key: 'notif',
    accent: HUE.blue,
    icon: 'notifications-outline',
    title: 'Включите уведомления',
    text: 'Изменения по выездам и надёжная запись трека в фоне. Без спама.',
    yes: 'Включить',
    no: 'Позже',
  },
  garage: {
    key: 'garage',
    accent: HUE.green,
    icon: 'construct',
    title: 'Гараж пустой',
    text: 'Добавьте технику — приложение возьмёт на себя моточасы и журнал ТО.',
    yes: 'Добавить',
    no: 'Позже',
  },
} satisfies Record<string, ServiceCardDef>;

const SNOOZE_MS = 14 * 86_400_000;
const snoozeKey = (key: string) => `svc_card_snooze_${key}`;

/**
 * A missing or unreadable value becomes null, and Number(null) is 0, so the card counts as not
 * snoozed.
 */
const isSnoozed = async (key: string) =>
  Date.now() < Number(await secureStore.read(snoozeKey(key)).catch(() => null));

/** What cannot be read is not asked for. */
const lacksPermission = () =>
  notices.permission().then(
    (permission) => permission !== 'granted',
    () => false,
  );

type Facts = Pick<FeedMeta, 'marketingConsent' | 'prompts'> & { moto?: unknown };

async function offeredKeys({ moto, marketingConsent, prompts }: Facts): Promise<string[]> {
  const flags = prompts ?? (await getAppConfig());
  const keys: string[] = [];
  // Only null offers the marketing card; false and undefined do not. The notification card is
  // considered only when marketing is not offered, so the two never stand together.
  if (flags?.marketingPromptEnabled && marketingConsent === null && !(await isSnoozed('marketing'))) {
    keys.push('marketing');
  } else if (!(await isSnoozed('notif')) && (await lacksPermission())) keys.push('notif');
  if (!moto && !(await isSnoozed('garage'))) keys.push('garage');
  return keys;
}

/**
 * The signature covers the facts alone. Snoozes and the permission are not in it, so a change in
 * them shows only after invalidateServiceCards.
 */
let memo: { sig: string; keys: string[] } | null = null;

export function invalidateServiceCards(): void {
  memo = null;
}

/** The keys of the cards to show, in their order. Never rejects. */
export async function resolveServiceCards(facts: Facts): Promise<string[]> {
  const { moto, marketingConsent, prompts } = facts;
  // Null is kept apart from false because only null leads to the marketing card. No moto and a
  // null consent give [false, "null", prompts].
  const sig = JSON.stringify([
    Boolean(moto),
    marketingConsent === null ? 'null' : Boolean(marketingConsent),
    prompts,
  ]);
  if (memo?.sig === sig) return memo.keys;
  const keys = await offeredKeys(facts);
  memo = { sig, keys };
  return keys;
}

export const cardsFromKeys = (keys: readonly string[] | null | undefined): ServiceCardDef[] =>
  (keys ?? []).flatMap((key) => own<ServiceCardDef>(CARD_DEFS, key) ?? []);

type Keys = readonly string[] | null | undefined;

/**
 * Order counts, and a missing list equals neither an empty one nor the other kind of missing.
 */
export const sameKeys = (a: Keys, b: Keys): boolean =>
  a === b || Boolean(a && b && a.length === b.length && a.every((key, i) => key === b[i]));

/** Never rejects: after a failed answer the card is simply offered again. */
export async function answerServiceCard({ key }: ServiceCardDef, granted: boolean): Promise<void> {
  try {
    // A marketing refusal is saved as a consent, while the other cards only sleep for fourteen
    // days on this device.
    if (key === 'marketing') await saveConsent('MARKETING', granted);
    else if (!granted) await secureStore.write(snoozeKey(key), String(Date.now() + SNOOZE_MS));

    // This comes after the saving, so a consent that failed to save does not lead on to the push
    // request.
    if (granted && key === 'garage') router.navigate('/garage');
    else if (granted) await requestPushAfterOptIn();
  } catch {
    // As above.
  }
  // Outside the try, so that a failed answer also refreshes the choice of cards.
  invalidateServiceCards();
  markFeedDirty();
}
