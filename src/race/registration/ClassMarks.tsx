import { StyleSheet } from 'react-native';

import { classColor, classLabel } from '@/events/classes';
import { type EventClass } from '@/events/records/race';
import { Icon } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { Oswald } from '@/ui/Oswald';
import { Pill } from '@/ui/Pill';
import { readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { classIcon } from './classes';

/** The start numbers of a class, or its sign when it has none. */
export function ClassPlate({ cls }: { cls: EventClass }) {
  const color = classColor(cls.name);
  return (
    <Column style={[styles.plate, { borderColor: color + '88', backgroundColor: color + '14' }]}>
      {cls.numberFrom == null ? (
        <Icon name={classIcon(cls.name)} size={22} color={color} />
      ) : (
        <>
          <Oswald bold size={19} color={readable(color)} lines={1} allowFontScaling={false}>
            {cls.numberFrom}
          </Oswald>
          <Txt kind="micro" color={readable(color)} allowFontScaling={false}>
            –{cls.numberTo}
          </Txt>
        </>
      )}
    </Column>
  );
}

export const ClassChips = ({ classes }: { classes: readonly EventClass[] }) => (
  <Row wrap>
    {classes.map(({ id, name }) => (
      <Pill key={id} outlined icon={classIcon(name)} label={classLabel(name)} color={classColor(name)} />
    ))}
  </Row>
);

const styles = StyleSheet.create({
  plate: {
    width: 54,
    height: 50,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: T.radius.sm,
    borderWidth: 1.5,
  },
});
