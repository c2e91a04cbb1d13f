/*
 * Shows the components that deal with people, some fed from the friends and teams hooks and others
 * with fixed values. The friends list supplies both the searchable rows and the face stacks, but
 * the search narrows the rows alone. A flag button on a row opens a report for that friend, with
 * the path built from the friend's id. The sheet host sits beside the scroll view, not in it, so
 * it doesn't scroll with the content.
 */
import { useState } from 'react';
import { ScrollView } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { webLink } from '@/core/links/links';
import { openReport } from '@/moderation/report';
import { ClubLogoBadge } from '@/people/ClubLogoBadge';
import { FaceStack } from '@/people/FaceStack';
import { Gauge } from '@/people/Gauge';
import { useFriends, useMyTeams } from '@/people/lists';
import { byName, riderName } from '@/people/names';
import { PersonRow } from '@/people/PersonRow';
import { PhoneField } from '@/people/PhoneField';
import { ReadinessBattery } from '@/people/ReadinessBattery';
import { CDN } from '@/settings';
import { IconButton } from '@/ui/controls/IconButton';
import { TextField } from '@/ui/form';
import { Panel, Row } from '@/ui/layout';
import { QrCode } from '@/ui/qr/QrCode';
import { ActionSheetHost } from '@/ui/sheets';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { Show } from '../Show';

/**
 * Four links to three pictures, as the last repeats the first. The badges take the first one, two,
 * three and four of them, so the largest gets a duplicate.
 */
const LOGOS = [1, 2, 3, 1].map((n) => `${CDN}seed/clubs/${n}.jpg`);

export default function People() {
  // Used at once for its length and in `byName`, so the hook has to return an array even before
  // anything has loaded. Filtering runs over the whole list and the cut to two rows comes after
  // it, so a friend far down can still be found. The first row has no divider.
  const { friends } = useFriends();
  // Must be an array from the first render as well. With no teams the joined names are an empty
  // string.
  const { teams } = useMyTeams();
  // The rows are worked out from this on each render and the result is not stored, so they can't
  // fall out of step when the friends change.
  const [query, setQuery] = useState('');
  // Exists to control the phone field; nothing else on the page reads it. The field's `orId` label
  // asks for a phone or an ID, so this is free text and not a parsed number.
  const [whom, setWhom] = useState('');
  return (
    <>
      <ScrollView contentContainerStyle={{ padding: T.space.lg, gap: T.space.lg }}>
        <Show name="useFriends, byName, PersonRow, openReport">
          <TextField aria-label="Поиск по имени" placeholder="Имя" value={query} onChangeText={setQuery} />
          <Panel flush>
            {byName(friends, query)
              .slice(0, 2)
              .map((friend, i) => (
                <PersonRow
                  key={friend.id}
                  person={friend}
                  divided={i > 0}
                  actions={
                    <IconButton
                      icon="flag-outline"
                      label={`Пожаловаться: ${riderName(friend)}`}
                      onPress={() => openReport({ path: apiPath`/users/${friend.id}/report` })}
                    />
                  }
                />
              ))}
          </Panel>
        </Show>
        <Show name="FaceStack">
          <Row gap={T.space.lg}>
            <FaceStack people={friends} size={38} total={friends.length} ring={C.bg} />
            <FaceStack people={friends} size={26} max={3} circle firstOnTop ring={C.bg} />
            <FaceStack people={friends} size={18} max={3} ring={C.bg} />
          </Row>
        </Show>
        <Show name="ClubLogoBadge, useMyTeams">
          <Row>
            {[1, 2, 3, 4].map((n) => (
              <ClubLogoBadge key={n} urls={LOGOS.slice(0, n)} size={33} />
            ))}
            <Txt>{teams.map(({ name }) => name).join(', ')}</Txt>
          </Row>
        </Show>
        <Show name="Gauge, ReadinessBattery">
          <Row gap={T.space.xl}>
            {[0, 1, 4, 5].map((n) => (
              <Gauge key={n} n={n} />
            ))}
            <ReadinessBattery readiness={{ n: 2, profile: true, vehicle: false, ride: true }} />
            <ReadinessBattery readiness={{ n: 3 }} />
          </Row>
        </Show>
        <Show name="PhoneField">
          <PhoneField orId aria-label="Телефон или Ostra ID" value={whom} onChangeText={setWhom} />
        </Show>
        <Show name="QrCode">
          <QrCode value={webLink('/passport/1?add=1')} size={168} />
        </Show>
      </ScrollView>
      <ActionSheetHost />
    </>
  );
}
