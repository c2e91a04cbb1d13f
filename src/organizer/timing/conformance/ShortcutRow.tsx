import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { dotted } from '@/core/text/names';
import { fmtLen, LINE_COLOR } from '@/race/course/conformance';
import { type ConformanceCandidate } from '@/race/course/records';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { Icon } from '@/ui/Icon';
import { ListRow } from '@/ui/ListRow';
import { openConfirm, openPrompt, showToast, useAction } from '@/ui/sheets';
import { C, HUE } from '@/ui/theme';

import { basisText, fmtPenalty, readPenalty, suggestedMinutes } from './shortcuts';

type RowProps = { shortcut: ConformanceCandidate; onZoom: () => void };
type Decision = { action: 'ACCEPT' | 'REJECT'; penaltySec?: number };

const lapOf = ({ lap }: ConformanceCandidate) => lap && `круг ${lap}`;

export function PendingShortcut(props: RowProps & { eventId: string; reload: () => Promise<void> }) {
  const { shortcut, onZoom, eventId, reload } = props;
  const [resolving, run] = useAction();
  const length = fmtLen(shortcut.skippedM);
  const suggested = fmtPenalty(shortcut.suggestPenaltySec);

  const path = apiPath`/events/${eventId}/race/conformance/candidates/${shortcut.id}/resolve`;
  const resolve = (decision: Decision) =>
    run(() => write.post(path, decision).then(reload), {
      done: decision.action === 'ACCEPT' ? 'Штраф применён' : 'Срезка отклонена',
    });

  const accept = () =>
    openConfirm({
      title: dotted(`Срезка ${length}`, lapOf(shortcut)),
      body: `Применить штраф ${suggested} к участнику?\n\n${basisText(shortcut)}`,
      confirmLabel: 'Применить',
      onConfirm: () => resolve({ action: 'ACCEPT' }),
    });

  const askOwnPenalty = () =>
    openPrompt({
      title: `Свой штраф — срезка ${length}`,
      body: `Предложено ${suggested}. ${basisText(shortcut)}\nВведите штраф в минутах — он применится сразу.`,
      placeholder: 'минуты',
      initial: String(suggestedMinutes(shortcut)),
      confirmLabel: 'Применить штраф',
      multiline: false,
      keyboardType: 'decimal-pad',
      onConfirm(text) {
        const penaltySec = readPenalty(text);
        if (penaltySec) void resolve({ action: 'ACCEPT', penaltySec });
        else showToast({ text: 'Штраф: 1–120 минут', tone: 'danger' });
      },
    });

  return (
    <ListRow
      divided
      left={<Icon name="search" size={18} color={LINE_COLOR.miss} />}
      title={length}
      sub={dotted('срезка', lapOf(shortcut), shortcut.live && 'трек неполный')}
      onPress={onZoom}
      actions={
        <>
          <Button
            small
            iconLast
            look="plain"
            icon="pencil"
            label={suggested}
            disabled={resolving}
            onPress={askOwnPenalty}
          />
          <IconButton
            icon="close"
            label="Отклонить"
            color={C.red}
            busy={resolving}
            onPress={() => resolve({ action: 'REJECT' })}
          />
          <IconButton
            icon="checkmark"
            label="Применить штраф"
            color={HUE.green}
            disabled={resolving}
            onPress={accept}
          />
        </>
      }
    />
  );
}

export function DecidedShortcut({ shortcut, onZoom }: RowProps) {
  const isAccepted = shortcut.status === 'ACCEPTED';
  return (
    <ListRow
      divided
      left={
        <Icon name={isAccepted ? 'checkmark' : 'close'} size={18} color={isAccepted ? HUE.green : C.mu2} />
      }
      title={fmtLen(shortcut.skippedM)}
      titleColor={C.mu2}
      sub={dotted(lapOf(shortcut), isAccepted ? 'штраф применён' : 'отклонена')}
      right={null}
      onPress={onZoom}
    />
  );
}
