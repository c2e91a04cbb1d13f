/** The edition of each document. A text that changes gets a new one: consents are recorded against it. */
export const EDITIONS = { privacy: '3.2', terms: '3.1', consent: '1.0', waiver: '2.2' };

/** The privacy policy's, as the journal of consents names it. */
export const POLICY_VERSION = EDITIONS.privacy;

export const IN_FORCE_SINCE = '21.08.2026';
