import { type Id, sameId } from '@/core/api/record';
import { money, spokenMoney } from '@/core/text/numbers';

import { type MemberFinance } from './records';

/** The balance alone, for a club's page and card. */
export const FINANCE_SUMMARY = '/me/finance?limit=1';

export const balanceOf = ({ balance }: MemberFinance): number => Number(balance) || 0;

/** Null when the account is not with this community. */
export const rentalBalance = (fin: MemberFinance | null | undefined, teamId: Id): number | null =>
  fin?.enabled === true && sameId(fin.teamId, teamId) ? balanceOf(fin) : null;

/** Never with a sign: the words beside it tell a debt from an advance. */
export const amount = (value: number | null | undefined): string =>
  money(Math.abs(Number(value) || 0), { decimals: 2 });

export const signedBalance = (balance: number): string =>
  (balance < 0 ? '−' : balance > 0 ? '+' : '') + amount(balance);

export const spokenBalance = (balance: number): string =>
  balance < 0 ? `К оплате ${spokenMoney(-balance)}` : 'Расчёты с прокатом: долгов нет';
