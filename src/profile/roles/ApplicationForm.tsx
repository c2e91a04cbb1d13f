import { router } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';

import { write } from '@/core/api/write';
import { haptic } from '@/platform/device/haptics';
import { TextField } from '@/ui/form';
import { Icon } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { PressScale } from '@/ui/lux';
import { showToast, useAction } from '@/ui/sheets';
import { Spinner } from '@/ui/Spinner';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type RoleName } from '../records';
import { applicationBody, missingIn, type RoleForm, ROLES } from './roles';

const INK = '#1a0a04';

type ApplicationFormProps = {
  role: RoleName;
  form: RoleForm;
  onChange: (form: RoleForm) => void;
  onSent: () => void;
};

export function ApplicationForm({ role, form, onChange, onSent }: ApplicationFormProps) {
  const [saving, run] = useAction();
  const bound = (field: keyof RoleForm, maxLength: number) => ({
    value: form[field],
    maxLength,
    onChangeText: (text: string) => onChange({ ...form, [field]: text }),
  });

  async function submit() {
    const missing = missingIn(form);
    if (missing) return showToast({ text: missing, tone: 'danger' });
    const send = () => write.post('/roles/apply', applicationBody(role, form));
    if (!(await run(send, { phrase: 'отправить', drop: '/roles' }))) return;
    haptic('success');
    onSent();
  }
  return (
    <Column gap={12}>
      <View>
        <TextField
          label="Имя или название проекта"
          placeholder="Как вас представить"
          {...bound('orgName', 120)}
        />
        <TextField
          label="Телефон"
          placeholder="Для связи по заявке"
          keyboardType="phone-pad"
          {...bound('contact', 160)}
        />
        <TextField
          label="Услуги и опыт — в свободной форме"
          placeholder={ROLES[role].placeholder}
          multiline
          inputStyle={styles.sixLines}
          {...bound('experience', 2000)}
        />
        <SubmitButton color={ROLES[role].color} saving={saving} onPress={submit} />
      </View>
      <Txt kind="note" center>
        Отправляя заявку, вы соглашаетесь с{' '}
        <Text role="link" style={styles.link} onPress={() => router.navigate('/legal/terms')}>
          правилами площадки
        </Text>{' '}
        и отвечаете за свои события.{'\n'}Заявку рассматривает команда OSTRA.VELUND — решение придёт
        уведомлением.
      </Txt>
    </Column>
  );
}

const SubmitButton = ({
  color,
  saving,
  onPress,
}: {
  color: string;
  saving: boolean;
  onPress: () => void;
}) => (
  <PressScale
    role="button"
    aria-label="Отправить заявку"
    aria-busy={saving}
    disabled={saving}
    onPress={onPress}
  >
    <Row style={[styles.submit, { backgroundColor: color }]}>
      {saving ? (
        <Spinner color={INK} />
      ) : (
        <>
          <Icon name="paper-plane" size={17} color={INK} />
          <Txt kind="h1" color={INK}>
            Отправить заявку
          </Txt>
        </>
      )}
    </Row>
  </PressScale>
);

const styles = StyleSheet.create({
  sixLines: { height: 144, textAlignVertical: 'top' },
  link: { color: C.accTxt, fontWeight: '700' },
  submit: { minHeight: 52, justifyContent: 'center', marginTop: 6, borderRadius: T.radius.md },
});
