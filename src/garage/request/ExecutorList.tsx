import { StyleSheet } from 'react-native';

import { dotted } from '@/core/text/names';
import { Pressable } from '@/platform/screen/Pressable';
import { fk } from '@/ui/form';
import { Icon } from '@/ui/Icon';
import { Column } from '@/ui/layout';
import { IconTile } from '@/ui/ListRow';
import { C, tone } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type Executor, NO_MECHANICS, preferredOf, sameExecutor, type ServiceOptions } from './executors';

const KINDS = {
  MECH: {
    title: 'Механики ваших клубов',
    mine: 'Мой механик',
    icon: 'person',
    color: tone('#fb923c', '#a75a1b'),
  },
  STO: { title: 'Сервисы', mine: 'Мой сервис', icon: 'build', color: tone('#3b82f6', '#2469da') },
} as const;

type ExecutorListProps = {
  options: ServiceOptions;
  chosen: Executor | null;
  onChoose: (executor: Executor) => void;
};

export function ExecutorList({ options, chosen, onChoose }: ExecutorListProps) {
  const preferred = preferredOf(options);
  const rows = {
    MECH: (options.mechanics ?? []).map(({ userId, name, teamName, city }) => ({
      id: userId,
      name,
      where: dotted(teamName, city),
    })),
    STO: (options.services ?? []).map(({ providerId, name, city }) => ({
      id: providerId,
      name,
      where: city,
    })),
  };
  const kinds = (['MECH', 'STO'] as const).filter((kind) => rows[kind].length);
  if (!kinds.length) return <Txt style={fk.hint}>{NO_MECHANICS}</Txt>;

  return kinds.map((kind) => {
    const { title, mine, icon, color } = KINDS[kind];
    return (
      <Column key={kind} gap={0} role="radiogroup" aria-label={title} style={styles.group}>
        <Txt kind="caption" color={C.mu2} style={styles.title}>
          {title}
        </Txt>
        {rows[kind].map(({ id, name, where }) => {
          const executor = { kind, id, name };
          const on = sameExecutor(executor, chosen);
          const sub = dotted(sameExecutor(executor, preferred) && mine, where);
          return (
            <Pressable
              key={id}
              role="radio"
              aria-checked={on}
              onPress={() => onChoose(executor)}
              style={[fk.docRow, styles.row, on && styles.chosen]}
            >
              <IconTile icon={icon} color={color} size={34} />
              <Column grow gap={1}>
                <Txt weight="700">{name}</Txt>
                {sub ? <Txt kind="note">{sub}</Txt> : null}
              </Column>
              <Icon name={on ? 'radio-button-on' : 'radio-button-off'} color={on ? C.acc : C.mu2} />
            </Pressable>
          );
        })}
      </Column>
    );
  });
}

const styles = StyleSheet.create({
  group: { marginBottom: 4 },
  title: { marginBottom: 6 },
  row: { paddingVertical: 9 },
  chosen: { borderColor: C.acc, backgroundColor: C.acc + '0d' },
});
