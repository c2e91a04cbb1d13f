import { type ComponentProps } from 'react';
import { StyleSheet } from 'react-native';

import { digitsOnly } from '@/core/text/numbers';
import { Pressable } from '@/platform/screen/Pressable';
import { Cta, HintSheet, RegionField, SecondaryBtn, TextField } from '@/ui/form';
import { Icon, type IconName } from '@/ui/Icon';
import { Spinner } from '@/ui/Spinner';
import { ink, readable } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type Hint, type Merge, type Where } from './form';

/** Of two fields in a row. */
export const HALF = { flex: 1 };

type DigitsFieldProps = Omit<ComponentProps<typeof TextField>, 'onChangeText'> & {
  onChangeText: (digits: string) => void;
};

export const DigitsField = ({ onChangeText, ...field }: DigitsFieldProps) => (
  <TextField keyboardType="number-pad" {...field} onChangeText={(text) => onChangeText(digitsOnly(text))} />
);

export const LinkField = (field: ComponentProps<typeof TextField>) => (
  <TextField keyboardType="url" autoCapitalize="none" autoCorrect={false} {...field} />
);

type WhereFieldProps = {
  v: Where;
  set: Merge<Where>;
  error?: string;
  clear: (field: string) => void;
  /** A zone chosen by hand stays when the region is filled in from the point. */
  keepsZone?: boolean;
};

/** A region that is chosen anew brings its own time zone. */
export const WhereField = ({ v, set, error, clear, keepsZone }: WhereFieldProps) => (
  <RegionField
    city={v.city}
    timezone={v.timezone}
    tzAuto={v.tzAuto}
    location={v.location}
    error={error}
    setCity={(city) => {
      set(keepsZone ? { city } : { city, tzAuto: true });
      clear('city');
    }}
    setTimezone={(timezone) => set({ timezone })}
    setTzAuto={(tzAuto) => set({ tzAuto })}
  />
);

type HintsProps = { hint: Hint | null; accent?: string; onClose: () => void };

export const Hints = ({ hint, ...sheet }: HintsProps) => (
  <HintSheet visible={hint !== null} title={hint?.title} rows={hint?.rows} {...sheet} />
);

type SaveButtonsProps = { saving: boolean; sub: string; accent?: string; onSave: (publish: boolean) => void };

export const SaveButtons = ({ saving, sub, accent, onSave }: SaveButtonsProps) => (
  <>
    {saving ? null : <SecondaryBtn label="Черновик" onPress={() => onSave(false)} />}
    <Cta label="Опубликовать" sub={sub} accent={accent} flex={2} busy={saving} onPress={() => onSave(true)} />
  </>
);

type DashedRowProps = {
  icon: IconName;
  label: string;
  spoken?: string;
  accent: string;
  busy?: boolean;
  onPress: () => void;
};

/** The place of something that can be added. */
export const DashedRow = ({ icon, label, spoken = label, accent, busy, onPress }: DashedRowProps) => (
  <Pressable role="button" aria-label={spoken} disabled={busy} onPress={onPress} style={styles.dashed}>
    {busy ? <Spinner color={accent} /> : <Icon name={icon} size={18} color={accent} />}
    <Txt kind="bodySm" weight="700" color={readable(accent)}>
      {label}
    </Txt>
  </Pressable>
);

const styles = StyleSheet.create({
  dashed: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    minHeight: 48,
    marginBottom: 10,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: ink(0.25),
    borderRadius: 12,
  },
});
