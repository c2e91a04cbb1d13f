import { TrackImportCard } from '@/activity/binding/TrackImportCard';
import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { usePressLock } from '@/core/load/pressLock';
import { Button } from '@/ui/controls/Button';
import { Row } from '@/ui/layout';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ActionCard } from '../page/Card';
import { FRIENDLY_ACCENT, type OutingProps } from './outing';

type AnswerProps = {
  label: string;
  selected: boolean;
  disabled: boolean;
  onChange: (selected: boolean) => void;
};

/** Pressed again, it is taken back. */
const Answer = ({ selected, onChange, ...button }: AnswerProps) => (
  <Button
    {...button}
    grow
    selected={selected}
    color={FRIENDLY_ACCENT}
    look={selected ? 'tinted' : 'plain'}
    onPress={() => onChange(!selected)}
  />
);

/** After the ride, for whoever has no track of it. */
export function Attendance({ ctx, outing: { isHost } }: OutingProps) {
  const [sending, once] = usePressLock();
  const kind = ctx.event.myAttendance?.kind;
  if (kind === 'rode') return null;
  const meantToGo = ctx.myRsvp === 'GOING' || ctx.myRsvp === 'MAYBE';

  const setAttended = (attended: boolean | null) =>
    void once(() =>
      write.post(apiPath`/events/${ctx.id}/attended`, { attended }).then(ctx.loadData, ctx.regError),
    );

  return (
    <>
      {meantToGo && !isHost ? (
        <ActionCard title="ВЫ БЫЛИ НА ВЫЕЗДЕ?" accent={FRIENDLY_ACCENT}>
          <Txt kind="bodySm" color={C.mu}>
            Трек выезда не найден. Загрузите файл трека или привяжите поездку из журнала — выезд появится в
            «Активности» с километрами.
          </Txt>
          <Row>
            <Answer
              label="Был, без трека"
              selected={kind === 'manual'}
              disabled={sending}
              onChange={(on) => setAttended(on ? true : null)}
            />
            <Answer
              label="Не поехал"
              selected={kind === 'no'}
              disabled={sending}
              onChange={(on) => setAttended(on ? false : null)}
            />
          </Row>
        </ActionCard>
      ) : null}
      {(meantToGo || isHost) && kind !== 'no' ? <TrackImportCard eventId={ctx.id} /> : null}
    </>
  );
}
