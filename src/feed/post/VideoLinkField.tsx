/*
 * An input for a video link that judges the text at each render: `extKindOf` gives its kind, and
 * `serviceOf` finds the service for it. The text is held by the caller. A bad link is marked but
 * still passed on, so the caller has to stop it before sending, as `draftFault` does.
 */
import { StyleSheet } from 'react-native';

import { AppTextInput } from '@/ui/AppTextInput';
import { Field } from '@/ui/form/fields';
import { fk } from '@/ui/form/styles';
import { Icon } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { extKindOf, serviceOf } from '../externalVideo/links';

type VideoLinkFieldProps = {
  label?: string;
  value: string;
  /**
   * Gets the text as typed, spaces included; `editBody` trims it later.
   */
  onChange: (link: string) => void;
  disabled?: boolean;
};

/** The link to a post's whole video. It names the service while it is typed. */
export function VideoLinkField({
  label = 'Ссылка на видео',
  value,
  onChange,
  disabled,
}: VideoLinkFieldProps) {
  // Three looks follow: a known service shows an accented camera and its name, "BAD" a red link
  // with an error, and anything else a grey link.
  const kind = extKindOf(value);
  const service = serviceOf(kind);
  const isBad = kind === 'BAD';
  return (
    <Field label={label} error={isBad ? 'Поддерживаются только VK Видео, Rutube и YouTube' : null}>
      <Row style={[fk.inp, styles.box, isBad && fk.inpErr]}>
        <Icon
          name={service ? 'videocam' : 'link'}
          size={17}
          color={service ? C.acc : isBad ? C.red : C.mu2}
        />
        <AppTextInput
          aria-label="Ссылка на видео"
          placeholder="VK Видео, Rutube или YouTube"
          placeholderTextColor={C.mu2}
          value={value}
          onChangeText={onChange}
          maxLength={500}
          keyboardType="url"
          autoCapitalize="none"
          autoCorrect={false}
          readOnly={disabled}
          style={styles.input}
        />
        {service ? (
          <Txt kind="caption" weight="800" color={C.accTxt} style={styles.service}>
            {service.label}
          </Txt>
        ) : null}
      </Row>
    </Field>
  );
}

/**
 * `minWidth: 0` lets a long link shrink the input, so the service's name keeps its full width.
 */
const styles = StyleSheet.create({
  box: { paddingVertical: 0 },
  input: {
    flex: 1,
    minWidth: 0,
    minHeight: 44,
    padding: 0,
    color: C.text,
    fontSize: 14,
    outlineWidth: 0,
    outlineStyle: 'solid',
  },
  service: { flexShrink: 0 },
});
