import { rounded } from '../format';
import { type ServiceRecord } from '../records';

/** `life` is the average off the road, in engine hours. */
const PARTS = [
  { key: 'chain', title: 'Цепь и звёзды', life: 80, stems: /цеп|зв[её]зд/ },
  { key: 'pads', title: 'Колодки передние', life: 60, stems: /колодк|колодок/ },
  { key: 'tire', title: 'Задняя резина', life: 90, stems: /резин|покрыш|шин/ },
] as const;

/** A clutch and a trailer are no chain, and a car is no tyre. */
const LOOK_ALIKES = /сцеп|прицеп|машин/g;

const word = (stems: string) => `[а-яё]{0,9}(?:${stems})[а-яё]{0,9}`;
const PART = word(PARTS.map(({ stems }) => stems.source).join('|'));
const CARE = word('смаз|чист|мы[лтв]|провер|осм[ао]тр|подтя|натя[гжн]|регулир|кача|давлени');
const CHANGE = word('замен|помен|смен|нов|устан|постав');
const BETWEEN = `и|в|износ|состояние|${word('передн|задн|тормозн')}|${CARE}`;
const END = '(?=$|[.,;\\n])';
const UNCHANGED = `(?![а-яё]|,?(?: и| —)? ${CHANGE}${END})`;

/**
 * Whoever greases a chain or looks at the pads still rides the old ones: «Смазал цепь», «Проверил износ колодок», «Цепь
 * подтянул». «Проверил колодки, заменил» is a replacement all the same.
 */
const CARED_FOR = new RegExp(
  `${CARE}(?: (?:${BETWEEN})){0,5} ${PART}(?: и ${PART}){0,2}${UNCHANGED}|(?<!${CHANGE} )${PART}:? ${CARE}(?: и ${CARE})?${END}${UNCHANGED}`,
  'g',
);

const textOf = ({ description, works }: ServiceRecord) =>
  [description, ...(works ?? []).map(({ title }) => title)]
    .join('. ')
    .toLowerCase()
    .replace(LOOK_ALIKES, ' ')
    .replace(CARED_FOR, ' ');

/** The engine hours of a part's last replacement, if the service book knows of one. */
function lastDone(entries: readonly { text: string; hours: number }[], stems: RegExp): number | null {
  let last: number | null = null;
  for (const { text, hours } of entries) if (stems.test(text)) last = Math.max(last ?? -1, hours);
  return last;
}

/** How far each part is worn, from 0 to 1, and the per cent that are left of it. */
export function wearOf(records: readonly ServiceRecord[], hours: number, purchaseMileage?: number | null) {
  const bought = Math.max(0, purchaseMileage ?? 0);
  const entries = records.flatMap((record) =>
    record.motoHoursAtService == null ? [] : { text: textOf(record), hours: record.motoHoursAtService },
  );
  return PARTS.map(({ key, title, life, stems }) => {
    const used = Math.max(0, hours - (lastDone(entries, stems) ?? bought));
    const worn = Math.min(1, rounded(used / life, 6)); // 128.2 − 92.2 is a little less than 36
    return { key, title, worn, left: rounded(100 - worn * 100, 0) };
  });
}

export const wearLevel = (worn: number) => (worn >= 0.85 ? 'red' : worn >= 0.6 ? 'gold' : 'grn');
