import { type ReactNode } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { shortDate } from '@/core/time/dates';
import { Button } from '@/ui/controls/Button';
import { Toggle } from '@/ui/controls/Toggle';
import { type IconName } from '@/ui/Icon';
import { Column, Panel, Row, SectionTitle } from '@/ui/layout';
import { IconTile, ListRow } from '@/ui/ListRow';
import { Note } from '@/ui/Note';
import { Screen, ScreenScroll } from '@/ui/screen';
import { useAction } from '@/ui/sheets';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { toggleHealth, useHealthConsent } from '../consents/health';
import { lastSeenLabel, type LinkedDevice } from './devices';
import { type Devices } from './useDevices';

export type WatchTexts = {
  title: string;
  icon: IconName;
  banner: string;
  warning?: string;
  steps: readonly { icon: IconName; text: string; below?: ReactNode }[];
  consent: string;
  listTitle: string;
  empty: string;
  fallbackName: string;
  /** "Привязаны" */
  linkedOn: string;
  /** The label of the button, and with a question mark the title of its question. */
  unlink: string;
  unlinkBody: string;
};

type WatchFrameProps = {
  texts: WatchTexts;
  devices: Devices;
  /** What links a watch. */
  control: ReactNode;
  onUnlinked?: () => void;
  /** The screen's own ending. */
  children?: ReactNode;
};

/** What the screens of all three kinds of watch share. */
export function WatchFrame({ texts, devices, control, onUnlinked, children }: WatchFrameProps) {
  const { granted } = useHealthConsent();
  return (
    <Screen title={texts.title}>
      <ScreenScroll>
        <Note icon={texts.icon}>{texts.banner}</Note>
        {texts.warning ? <Note color={C.gold}>{texts.warning}</Note> : null}
        <SectionTitle>Как подключить</SectionTitle>
        <Panel gap={14}>
          {texts.steps.map(({ icon, text, below }) => (
            <Row key={icon} gap={12} style={{ alignItems: 'flex-start' }}>
              <IconTile icon={icon} color={C.accTxt} size={32} />
              <Column grow>
                <Txt kind="bodySm">{text}</Txt>
                {below}
              </Column>
            </Row>
          ))}
        </Panel>
        {control}
        <Txt kind="note">{texts.consent}</Txt>
        <Panel flush>
          <ListRow
            title="Сохранять пульс с часов"
            sub={
              granted
                ? 'Разрешено — виден только вам в карточке поездки и разборе тренера.'
                : 'Выключено — часы передают только позицию, скорость и высоту.'
            }
            actions={
              <Toggle
                label="Сохранять пульс с часов"
                value={granted}
                onChange={(on) => toggleHealth(on, 'device')}
              />
            }
          />
        </Panel>
        <SectionTitle>{texts.listTitle}</SectionTitle>
        <DeviceRows texts={texts} devices={devices} onUnlinked={onUnlinked} />
        {children}
      </ScreenScroll>
    </Screen>
  );
}

function DeviceRows({
  texts,
  devices: { list, loadedAt, load },
  onUnlinked,
}: Omit<WatchFrameProps, 'control'>) {
  const [, run] = useAction();
  if (!list) return <Spinner />;
  const [first] = list;
  if (!first)
    return (
      <Txt kind="bodySm" color={C.mu2}>
        {texts.empty}
      </Txt>
    );

  async function unlink({ id }: LinkedDevice) {
    const confirm = {
      title: `${texts.unlink}?`,
      body: texts.unlinkBody,
      confirmLabel: 'Отвязать',
      tone: 'danger',
    } as const;
    if (!(await run(() => write.delete(apiPath`/devices/${id}`), { confirm }))) return;
    onUnlinked?.();
    void load();
  }
  const setPersonalRides = (personalRides: boolean) =>
    run(async () => {
      await write.patch(apiPath`/devices/${first.id}`, { personalRides });
      await load();
    });

  return (
    <>
      <Panel flush>
        {list.map((device, i) => (
          <ListRow
            key={device.id}
            divided={i > 0}
            icon={texts.icon}
            title={device.label || texts.fallbackName}
            sub={`${texts.linkedOn} ${shortDate(device.createdAt)} · ${lastSeenLabel(device.lastSeenAt, loadedAt)}`}
            actions={
              <Button
                small
                look="link"
                color={C.red}
                label="Отвязать"
                spoken={texts.unlink}
                onPress={() => unlink(device)}
              />
            }
          />
        ))}
      </Panel>
      <Panel flush>
        <ListRow
          title="Записывать личные поездки"
          sub="Заезды вне событий тоже станут поездками в журнале. Их видите только вы — на живой карте события они не показываются."
          actions={
            <Toggle
              label="Записывать личные поездки"
              value={first.personalRides !== false}
              onChange={setPersonalRides}
            />
          }
        />
      </Panel>
    </>
  );
}
