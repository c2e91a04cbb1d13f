import { useApi } from '@/core/load/useApi';
import { own } from '@/core/ownKey';
import { dotted } from '@/core/text/names';
import { shortDate } from '@/core/time/dates';
import { Icon, type IconName } from '@/ui/Icon';
import { Panel, SectionTitle } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { Note } from '@/ui/Note';
import { Pill } from '@/ui/Pill';
import { Loaded, Screen, ScreenScroll } from '@/ui/screen';
import { useErrorToast } from '@/ui/screen/useErrorToast';
import { C, HUE } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type ConsentRecord, CONSENTS, type ConsentScope, type ConsentState } from './consents';

const SCOPES: Record<ConsentScope, { title: string; icon: IconName; color: string }> = {
  PERSONAL_DATA: { title: 'Обработка персональных данных', icon: 'shield-checkmark', color: HUE.green },
  WAIVER: { title: 'Согласие с рисками', icon: 'warning', color: C.gold },
  MARKETING: { title: 'Рекламные рассылки', icon: 'megaphone', color: HUE.blue },
  HEALTH: { title: 'Пульс (сведения о здоровье)', icon: 'heart', color: C.red },
  FRIENDS_MAP: { title: 'Геопозиция для друзей', icon: 'location', color: C.pur },
  RACE_SAFETY: { title: 'Геопозиция на гонке', icon: 'flag', color: C.acc },
  FRIENDLY_PEERS: { title: 'Геопозиция на выезде', icon: 'people', color: HUE.blue },
  DEVICE_SYNC: { title: 'Синхронизация устройств', icon: 'hardware-chip', color: C.mu2 },
};

const verdict = ({ granted }: ConsentRecord) =>
  granted
    ? ({ label: 'Дано', color: HUE.green, icon: 'checkmark-circle' } as const)
    : ({ label: 'Отозвано', color: C.red, icon: 'close-circle' } as const);

/** It only shows: consents are given and withdrawn where they are asked for. */
export function ConsentsScreen() {
  const consents = useApi<ConsentState>(CONSENTS);
  useErrorToast(consents.error);
  return (
    <Screen title="Мои согласия">
      <Loaded query={consents}>
        {({ policyVersion, current, history }) => (
          <ScreenScroll>
            <Note>Журнал согласий по 152-ФЗ. Версия политики: {policyVersion}</Note>
            <SectionTitle>Текущее состояние</SectionTitle>
            <Panel flush>
              {Object.entries(SCOPES).map(([scope, look], i) => {
                const record = current?.[scope as ConsentScope];
                const { label, color } = record ? verdict(record) : { label: '—', color: C.mu2 };
                const sub = record ? dotted(shortDate(record.at), record.policyVer) : 'не запрашивалось';
                return (
                  <ListRow
                    key={scope}
                    {...look}
                    divided={i > 0}
                    sub={sub}
                    right={<Pill label={label} color={color} />}
                  />
                );
              })}
            </Panel>
            <SectionTitle>Журнал</SectionTitle>
            {history?.length ? (
              <Panel flush>
                {history.map((record, i) => (
                  <JournalRow key={i} record={record} divided={i > 0} />
                ))}
              </Panel>
            ) : (
              <Txt center color={C.mu2}>
                Записей пока нет
              </Txt>
            )}
          </ScreenScroll>
        )}
      </Loaded>
    </Screen>
  );
}

function JournalRow({ record, divided }: { record: ConsentRecord; divided: boolean }) {
  const { label, color, icon } = verdict(record);
  return (
    <ListRow
      divided={divided}
      left={<Icon name={icon} color={color} />}
      title={own(SCOPES, record.scope)?.title ?? record.scope ?? ''}
      sub={dotted(label, record.eventTitle, record.policyVer)}
      right={
        <Txt kind="caption" color={C.mu2}>
          {shortDate(record.at)}
        </Txt>
      }
    />
  );
}
