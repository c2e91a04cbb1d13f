import { Switch, type SwitchProps } from 'react-native';

import { C } from '../theme';

const browserThumb: SwitchProps & { activeThumbColor: string } = { activeThumbColor: '#fff' };

type ToggleProps = {
  label: string;
  value: boolean;
  onChange: (on: boolean) => void;
  color?: string;
  disabled?: boolean;
};

/** A switch. In a list it is a `ListRow`'s `actions`; forms have `SwitchRow`. */
export const Toggle = ({ label, value, onChange, color = C.acc, disabled }: ToggleProps) => (
  <Switch
    aria-label={label}
    value={value}
    disabled={disabled}
    onValueChange={onChange}
    trackColor={{ false: C.switchOff, true: color }}
    thumbColor="#fff"
    {...browserThumb}
  />
);
