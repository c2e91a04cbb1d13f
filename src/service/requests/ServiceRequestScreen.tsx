import { router, useLocalSearchParams } from 'expo-router';

import { apiPath } from '@/core/api/apiPath';
import { type ServiceRequest } from '@/garage/serviceRequest';
import { Button } from '@/ui/controls/Button';
import { Column } from '@/ui/layout';
import { Loaded, Screen, ScreenScroll } from '@/ui/screen';
import { openConfirm, runAction } from '@/ui/sheets';
import { C } from '@/ui/theme';

import { AcceptSheet, ConfirmSheet, DeclineSheet } from './answerSheets';
import { History } from './History';
import { buttonsOf, hintOf, type RequestButton } from './moves';
import { ReadySheet } from './ReadySheet';
import { ButtonHint } from './sheetForm';
import { REQUESTS, type RequestQuery, useRequest } from './useRequest';
import { WorkOrder } from './WorkOrder';

const FAILED = { title: 'Заявка не загрузилась', sub: 'Проверьте интернет и потяните экран вниз.' };
const SHEETS = { accept: AcceptSheet, decline: DeclineSheet, ready: ReadySheet, confirm: ConfirmSheet };
const LOOKS = {
  primary: { look: 'filled' },
  plain: { look: 'plain' },
  danger: { look: 'tinted', color: C.red },
} as const;

export function ServiceRequestScreen() {
  const { query, busy, run, sheet, openSheet, closeSheet } = useRequest(useLocalSearchParams<RequestQuery>());

  function act(does: RequestButton['does'], { moto, chatId, executor }: ServiceRequest) {
    switch (does) {
      case 'resend':
        return router.navigate(apiPath`/garage/${moto?.id ?? ''}?request=1`);
      case 'journal':
        return router.navigate(apiPath`/garage/${moto?.id ?? ''}`);
      case 'chat':
        return router.navigate(apiPath`/chat/${chatId ?? ''}`);
      case 'work':
        return void runAction(() => run('work'));
      case 'cancel':
        return void openConfirm({
          title: 'Отменить заявку?',
          body: `${executor?.name || 'Исполнитель'} получит уведомление.`,
          confirmLabel: 'Отменить заявку',
          cancelLabel: 'Оставить',
          tone: 'danger',
          onConfirm: () => runAction(() => run('cancel')),
        });
      default:
        return openSheet(does);
    }
  }

  return (
    <Screen fallback={REQUESTS}>
      <Loaded query={query} failed={FAILED}>
        {(request) => {
          const hint = hintOf(request);
          const openChat = () => act('chat', request);
          const Sheet = sheet.move && SHEETS[sheet.move];
          return (
            <>
              <ScreenScroll onRefresh={query.reload}>
                <WorkOrder request={request} onChat={openChat} />
                <History request={request} />
                <Column>
                  {buttonsOf(request).map(({ does, label, look }) => (
                    <Button
                      key={does}
                      label={label}
                      {...LOOKS[look]}
                      busy={busy === does}
                      onPress={() => act(does, request)}
                    />
                  ))}
                  {hint ? <ButtonHint>{hint}</ButtonHint> : null}
                </Column>
              </ScreenScroll>
              {Sheet ? (
                <Sheet
                  key={sheet.opening}
                  request={request}
                  run={run}
                  visible={sheet.visible}
                  busy={busy === sheet.move}
                  disabled={busy !== null && busy !== sheet.move}
                  onClose={closeSheet}
                  onChat={openChat}
                />
              ) : null}
            </>
          );
        }}
      </Loaded>
    </Screen>
  );
}
