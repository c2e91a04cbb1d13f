import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { suggestRegions } from '@/geo/regions/regions';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { fk, TextField } from '@/ui/form';
import { Icon } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

type RegionFieldProps = {
  value: string | null;
  onChange: (name: string | null) => void;
  placeholder?: string;
};

/** A community's region. Only a name of the table becomes the value: typed text alone never does. */
export function RegionField({ value, onChange, placeholder = 'Начните вводить: Москов…' }: RegionFieldProps) {
  const [text, setText] = useState('');
  if (value) {
    return (
      <Row style={[fk.inp, styles.chosen]}>
        <Icon name="location" size={16} color={C.acc} />
        <Txt weight="700" lines={1} grow>
          {value}
        </Txt>
        <IconButton
          bare
          icon="close-circle"
          label="Сменить регион"
          color={C.mu2}
          onPress={() => onChange(null)}
        />
      </Row>
    );
  }
  const suggested = suggestRegions(text, 6);
  return (
    <>
      <TextField
        aria-label="Регион"
        placeholder={placeholder}
        autoCorrect={false}
        value={text}
        onChangeText={setText}
      />
      {suggested.length ? (
        <Row style={fk.chips}>
          {suggested.map(({ name }) => (
            <Button
              key={name}
              small
              look="plain"
              label={name}
              spoken={`Регион: ${name}`}
              onPress={() => {
                onChange(name);
                setText('');
              }}
            />
          ))}
        </Row>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  chosen: { paddingVertical: 1, paddingRight: 2, borderColor: C.acc + '55', backgroundColor: C.acc + '14' },
});
