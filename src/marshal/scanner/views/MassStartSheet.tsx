import { useStore } from '@/core/state/store';
import { counted } from '@/core/text/numbers';
import { classColor, classLabel } from '@/events/classes';
import { Dot } from '@/ui/Dot';
import { Icon } from '@/ui/Icon';
import { Column, Panel } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { Spinner } from '@/ui/Spinner';
import { C, HUE } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { classesOf, triggerMassStart } from '../massStart';
import { ridersText } from '../starts';
import { type Scanner } from '../state';

export function MassStartSheet({ scanner }: { scanner: Scanner }) {
  const { massStart, admitted } = useStore(scanner.state);
  return (
    <AppSheet
      scroll
      title="Настройка старта"
      visible={massStart !== 'closed'}
      onClose={() => scanner.change({ massStart: 'closed' })}
    >
      <Column gap={12} style={{ paddingHorizontal: 16 }}>
        <Txt kind="bodySm" color={C.mu}>
          Одновременный старт для группы участников
        </Txt>
        {massStart === 'sending' ? (
          <Spinner size="large" style={{ padding: 40 }} />
        ) : (
          <Panel flush>
            <ListRow
              left={<Icon name="people" size={16} color={HUE.green} />}
              title="Все участники"
              sub={counted(admitted.length, 'допущен', 'допущено', 'допущено')}
              onPress={() => void triggerMassStart(scanner, 'ALL')}
            />
            {classesOf(admitted).map(({ code, classId, count }) => (
              <ListRow
                key={code}
                divided
                left={<Dot size={16} color={classColor(code, C.mu)} />}
                title={classLabel(code)}
                sub={ridersText(count)}
                onPress={() => void triggerMassStart(scanner, classId)}
              />
            ))}
          </Panel>
        )}
      </Column>
    </AppSheet>
  );
}
