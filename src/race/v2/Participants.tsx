/*
 * Lists the riders of a race with class chips, a search by name or number, and a list that grows
 * on request. classFilter turns the pressed chip into the filter in effect, findRiders applies it
 * together with the query, and the result is cut to the shown count. The state is the pressed
 * chip, that count and the query; the visible riders are derived from them on each render, so they
 * need no state of their own.
 */
import { memo, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { listOf, sameId } from '@/core/api/record';
import { dotted } from '@/core/text/names';
import { classColor, classLabel } from '@/events/classes';
import { type PageProps } from '@/events/context/context';
import { Invite } from '@/events/invite/Invite';
import { Section } from '@/events/page/Section';
import { type RaceParticipant } from '@/events/records/people';
import { riderName } from '@/people/names';
import { openPassport } from '@/people/openPassport';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { SearchField } from '@/ui/controls/SearchField';
import { Dot } from '@/ui/Dot';
import { Panel, Row } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { Avatar } from '@/ui/media/Avatar';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ClassChip } from '../ClassChip';
import { MiniPlate } from '../page/Plate';
import { ALL, classFilter, countLine, findRiders, mayInvite } from './people';
import { YouTag } from './Team';

/**
 * With fewer riders than this the search button is not offered.
 */
const SEARCH_FROM = 9;
const FIRST_ROWS = 15;
/**
 * With 70 riders found, 15 are drawn and the button says 55 more; one press raises the limit to
 * 65, the next to 115, and the button goes.
 */
const MORE_ROWS = 50;

export function Participants({ ctx }: PageProps) {
  const { event, myReg, profile } = ctx;
  // null until a chip is pressed. It is only a wish: classFilter also sees the event and the
  // rider's registration, so chips are lit by comparing with filter, not with this value.
  const [pressed, setPressed] = useState<string | null>(null);
  const [shown, setShown] = useState(FIRST_ROWS);
  /** null while the search is closed. */
  const [query, setQuery] = useState<string | null>(null);

  const riders = listOf(event.raceParticipants);
  const { chips, filter } = classFilter(event, myReg, pressed);
  const found = findRiders(riders, filter, query ?? '');
  // The second condition keeps the button while the search is open, so it can still be closed if
  // the list drops under nine riders. Opening sets an empty query; closing sets null and so
  // discards what was typed.
  const search = (riders.length >= SEARCH_FROM || query !== null) && (
    <IconButton
      icon={query === null ? 'search' : 'close'}
      label={query === null ? 'Поиск по участникам' : 'Закрыть поиск'}
      style={styles.round}
      onPress={() => setQuery(query === null ? '' : null)}
    />
  );

  return (
    <Section title="Участники" hint={countLine(event)} right={search}>
      {query === null ? null : (
        <SearchField
          autoFocus
          placeholder="Имя или номер"
          aria-label="Поиск по имени или номеру"
          value={query}
          onChangeText={setQuery}
        />
      )}
      {chips.length ? (
        <ScrollView
          horizontal
          showsHorizontalScrollIndicator={false}
          keyboardShouldPersistTaps="handled"
          style={styles.scroller}
          contentContainerStyle={styles.chips}
        >
          {chips.map(({ key, label }) => (
            <ClassChip
              key={key}
              label={label}
              on={key === filter}
              color={key === ALL ? C.acc : classColor(key)}
              sign={key !== ALL && <Dot color={classColor(key)} />}
              onPress={() => {
                setPressed(key);
                // Another class starts again from the first rows, so a list unfolded earlier does
                // not stay unfolded.
                setShown(FIRST_ROWS);
              }}
            />
          ))}
        </ScrollView>
      ) : null}
      <Panel flush>
        {found.slice(0, shown).map((rider, i) => (
          <RiderRow
            key={rider.registrationId ?? rider.userId}
            rider={rider}
            isMe={sameId(rider.userId, profile?.id)}
            withClass={filter === ALL}
            divided={i > 0}
          />
        ))}
        {found.length ? null : (
          <Txt color={C.mu2} center style={styles.empty}>
            {query?.trim() ? 'Участники не найдены' : 'Пока никто не записался'}
          </Txt>
        )}
      </Panel>
      {found.length > shown ? (
        <Button
          look="plain"
          label={`Показать ещё · ${found.length - shown}`}
          onPress={() => setShown(shown + MORE_ROWS)}
        />
      ) : null}
      {mayInvite(ctx) ? <Invite eventId={ctx.id} kind="RACE" accent={C.acc} onClosed={ctx.loadData} /> : null}
    </Section>
  );
}

type RiderRowProps = { rider: RaceParticipant; isMe: boolean; withClass: boolean; divided: boolean };

/**
 * memo skips rows whose props are unchanged when typing or paging renders the list again. It
 * compares shallowly, so it helps only while a rider record stays the same object; the other props
 * are plain booleans.
 */
const RiderRow = memo(function RiderRow({ rider, isMe, withClass, divided }: RiderRowProps) {
  // A PENDING status is spelled out only in the rider's own row; in other rows it is not shown.
  const { startNumber, className, bike, status } = rider;
  return (
    <View style={isMe && styles.mine}>
      <ListRow
        oneLine
        divided={divided}
        left={
          <Row>
            <MiniPlate number={startNumber} color={classColor(className)} />
            <Avatar uri={rider.avatarUrl} name={rider.name} size={36} />
          </Row>
        }
        title={riderName(rider)}
        beside={isMe && <YouTag />}
        sub={dotted(bike, withClass && classLabel(className), isMe && status === 'PENDING' && 'ждёт допуска')}
        spoken={`Номер ${startNumber ?? 'не выдан'}, ${riderName(rider)}. Открыть паспорт`}
        onPress={() => openPassport(rider.userId)}
      />
    </View>
  );
});

const styles = StyleSheet.create({
  round: { borderRadius: 20 },
  scroller: { flexGrow: 0, marginHorizontal: -16 },
  chips: { gap: 8, paddingHorizontal: 16 },
  mine: { backgroundColor: C.acc + '14' },
  empty: { padding: 20 },
});
