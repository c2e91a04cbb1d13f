import { router, useLocalSearchParams } from 'expo-router';

import { apiPath } from '@/core/api/apiPath';
import { type ServiceRequest } from '@/garage/serviceRequest';
import { Button } from '@/ui/controls/Button';
import { Column } from '@/ui/layout';
import { Loaded, Screen, ScreenScroll } from '@/ui/screen';
import { openConfirm } from '@/ui/sheets';
import { C } from '@/ui/theme';

import { AcceptSheet, ConfirmSheet, DeclineSheet } from './answerSheets';
import { History } from './History';
import { buttonsOf, hintOf, type RequestButton, type SheetMove } from './moves';
import { ReadySheet } from './ReadySheet';
import { ButtonHint } from './sheetForm';
import { REQUESTS, type RequestQuery, useRequest } from './useRequest';
import { WorkOrder } from './WorkOrder';

const FAILED = { title: 'Заявка не загрузилась', sub: 'Проверьте интернет и потяните экран вниз.' };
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
        return router.push(apiPath`/garage/${moto?.id ?? ''}?request=1`);
      case 'journal':
        return router.push(apiPath`/garage/${moto?.id ?? ''}`);
      case 'chat':
        return router.push(apiPath`/chat/${chatId ?? ''}`);
      case 'work':
        return void run('work');
      case 'cancel':
        return void openConfirm({
          title: 'Отменить заявку?',
          body: `${executor?.name || 'Исполнитель'} получит уведомление.`,
          confirmLabel: 'Отменить заявку',
          cancelLabel: 'Оставить',
          tone: 'danger',
          onConfirm: () => run('cancel'),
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
          const props = (move: SheetMove) => ({
            request,
            run,
            visible: sheet.move === move,
            busy: busy === move,
            onClose: closeSheet,
          });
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
              <AcceptSheet key={`accept ${sheet.opening}`} {...props('accept')} />
              <DeclineSheet key={`decline ${sheet.opening}`} {...props('decline')} />
              <ReadySheet key={`ready ${sheet.opening}`} {...props('ready')} />
              <ConfirmSheet {...props('confirm')} onChat={openChat} />
            </>
          );
        }}
      </Loaded>
    </Screen>
  );
}
