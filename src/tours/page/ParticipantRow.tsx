import { type EventParticipant } from '@/events/records/people';
import { Gauge } from '@/people/Gauge';
import { openPassport } from '@/people/openPassport';
import { PersonRow } from '@/people/PersonRow';
import { Row } from '@/ui/layout';
import { Pill } from '@/ui/Pill';
import { C } from '@/ui/theme';

export type StatePill = { label: string; color: string };

/** "12,5 км" */
export const rodeText = (km: number): string => `${String(km).replace('.', ',')} км`;

export type RowLook = {
  spoken: string;
  isMe: boolean;
  pill: StatePill | null;
  /** «Туров 0» and «Выездов 0» are shown too. */
  zeroes?: boolean;
};

type ParticipantRowProps = RowLook & { person: EventParticipant; accent: string; divided: boolean };

export function ParticipantRow({ person, spoken, isMe, pill, zeroes, accent, divided }: ParticipantRowProps) {
  const { ready, tours, rides } = person.stats ?? {};
  const counts = Boolean(zeroes ? person.stats : tours || rides);
  // The tags stand in a line of their own: beside a long name there is no room for them.
  return (
    <PersonRow
      person={person}
      spoken={spoken}
      divided={divided}
      sub={person.bike || person.team || null}
      beside={
        <>
          {ready == null ? null : <Gauge n={ready} />}
          {isMe ? <Pill small label="ВЫ" color={accent} /> : null}
        </>
      }
      onPress={() => openPassport(person.userId)}
    >
      {pill || counts || person.isHost ? (
        <Row wrap gap={4} style={{ marginTop: 2 }}>
          {pill ? <Pill small outlined {...pill} /> : null}
          {person.isHost ? <Pill small label="ОРГАНИЗАТОР" color={C.gold} /> : null}
          {counts && (zeroes || tours) ? <Pill small label={`Туров ${tours ?? 0}`} /> : null}
          {counts ? <Pill small label={`Выездов ${rides ?? 0}`} /> : null}
        </Row>
      ) : null}
    </PersonRow>
  );
}
