/*
 * Shows a sectioned start list as one flat scrolling list. Sections are unrolled into lines, a
 * heading followed by its entries, and each line is drawn as a SectionHeader or an EntryRow.
 */
import { type ReactElement, useMemo } from 'react';

import { Column } from '@/ui/layout';
import { ScreenList } from '@/ui/screen';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type StartListEntry } from '../course/records';
import { EntryRow } from './EntryRow';
import { type StartListSection } from './sections';

/**
 * A line without an entry is its section's heading.
 */
type Line = { key: string; section: StartListSection; entry?: StartListEntry };

const keyOf = ({ key }: Line) => key;

export const SectionHeader = ({ title, sub }: Pick<StartListSection, 'title' | 'sub'>) => (
  <Column gap={1} style={{ paddingTop: 14, paddingBottom: 2 }}>
    <Txt role="heading" kind="label" color={C.accTxt}>
      {title}
    </Txt>
    {sub ? <Txt kind="note">{sub}</Txt> : null}
  </Column>
);

type EntryListProps = {
  sections: StartListSection[];
  format?: string | null;
  /** The start number of whoever looks. */
  mine?: string;
  /** Of the planned times. The phone's own, unless told. */
  zone?: string;
  /** Scrolls with the list. */
  header: ReactElement;
};

export function EntryList({ sections, format, mine, zone, header }: EntryListProps) {
  // Sections of 2 and 1 entries make 5 lines. The prefix keeps an entry's key apart from the
  // titles, which must differ within a list because they serve as keys. The caller should keep the
  // same array between renders, or the lines are rebuilt.
  const lines = useMemo(
    () =>
      sections.flatMap((section): Line[] => [
        { key: section.title, section },
        ...section.data.map((entry) => ({ key: `entry ${entry.id}`, section, entry })),
      ]),
    [sections],
  );
  // extraData gathers what the rows use besides their data. As a string it is compared by value,
  // so it differs only when the format, the number or the zone does.
  return (
    <ScreenList
      data={lines}
      keyExtractor={keyOf}
      extraData={`${format} ${mine} ${zone}`}
      renderItem={({ item: { section, entry } }) =>
        entry ? (
          <EntryRow entry={entry} format={format} mine={mine} zone={zone} />
        ) : (
          <SectionHeader {...section} />
        )
      }
      ListHeaderComponent={header}
      estimatedItemSize={58}
      gap={5}
    />
  );
}
