/*
 * Assembles the legal documents from their texts, titles and editions into the shape the document
 * screen draws. The helper doc numbers the headings and composes the edition line, so the texts
 * themselves carry neither.
 */
import { type ConsentScope } from '@/profile/consents/consents';

import { EDITIONS, IN_FORCE_SINCE } from './editions';
import { CONSENT } from './texts/consent';
import { type Section } from './texts/operator';
import { PRIVACY } from './texts/privacy';
import { TERMS } from './texts/terms';
import { WAIVER } from './texts/waiver';

export type LegalDoc = {
  title: string;
  updated: string;
  sections: { h: string; p: string }[];
  /** The consent that accepting the document records. */
  consentScope?: ConsentScope;
};

/**
 * Numbers follow the array's order: the first heading gets "1. ", the next "2. ". Reordering a
 * text therefore renumbers its sections.
 */
const doc = (title: string, edition: string, sections: Section[], consentScope?: ConsentScope): LegalDoc => ({
  title,
  updated: `Редакция v${edition} · Дата вступления в силу: ${IN_FORCE_SINCE}`,
  sections: sections.map(([heading, p], i) => ({ h: `${i + 1}. ${heading}`, p })),
  consentScope,
});

/**
 * Only the waiver passes a consent scope, so it is the only document that ends with an acceptance
 * block.
 */
export const LEGAL_DOCS = {
  privacy: doc('Политика конфиденциальности', EDITIONS.privacy, PRIVACY),
  terms: doc('Пользовательское соглашение', EDITIONS.terms, TERMS),
  consent: doc('Согласие на обработку персональных данных', EDITIONS.consent, CONSENT),
  waiver: doc('Согласие участника и отказ от ответственности', EDITIONS.waiver, WAIVER, 'WAIVER'),
};
