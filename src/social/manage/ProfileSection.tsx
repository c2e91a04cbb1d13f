import { StyleSheet, View } from 'react-native';

import { HoldButton } from '@/ui/controls/HoldButton';
import { Chips, fk, Label, TextField } from '@/ui/form';
import { Icon } from '@/ui/Icon';
import { Column, Panel, SectionTitle } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { LuxButton } from '@/ui/lux';
import { type ActionOptions, useAction } from '@/ui/sheets';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ClubLogo } from '../ClubLogo';
import { disbandTeam } from '../membership';
import { SwitchLine } from '../pieces';
import { RegionField } from '../RegionField';
import { FEATURE_LIST } from '../templates';
import { useReplace } from '../useReplace';
import { labelOf } from '../vocabulary';
import { type ProfileForm } from './useProfileForm';

const KINDS = ['команда', 'клуб'].map((key) => ({ key, label: labelOf(key) }));

type ProfileProps = { logoUrl?: string | null; profile: ProfileForm };

const LogoRow = ({ logoUrl, profile: { uploading, pickLogo } }: ProfileProps) => (
  <Panel flush>
    <ListRow
      left={
        <View>
          <ClubLogo url={logoUrl} size={48} />
          {uploading ? <Spinner style={StyleSheet.absoluteFill} /> : null}
        </View>
      }
      title={logoUrl ? 'Изменить логотип' : 'Загрузить логотип'}
      sub="Квадратное изображение, до 512 px"
      right={<Icon name="camera-outline" color={C.mu} />}
      disabled={uploading}
      onPress={pickLogo}
    />
  </Panel>
);

export function ProfileSection({ logoUrl, profile }: ProfileProps) {
  const { form, change } = profile;
  const isOpen = form.visibility === 'open';
  return (
    <Column gap={10}>
      <SectionTitle>Профиль</SectionTitle>
      <LogoRow logoUrl={logoUrl} profile={profile} />
      <View>
        <TextField
          placeholder="Название"
          maxLength={80}
          value={form.name}
          onChangeText={(name) => change({ name })}
        />
        <Label>Регион — по нему сообщество найдут райдеры рядом</Label>
        <RegionField value={form.region} onChange={(region) => change({ region })} />
        <TextField
          placeholder="Населённый пункт (необязательно)"
          maxLength={80}
          value={form.city}
          onChangeText={(city) => change({ city })}
        />
        <TextField
          multiline
          placeholder="Описание — кто вы и что катаете"
          maxLength={2000}
          inputStyle={fk.inpTall}
          value={form.description}
          onChangeText={(description) => change({ description })}
        />
        <Label>Как называть сообщество</Label>
        <Chips items={KINDS} value={form.label} onChange={(label) => change({ label })} />
        <Panel flush>
          <SwitchLine
            title="Открытое вступление"
            sub={isOpen ? 'Вступают сразу, без заявки' : 'Заявки одобряете вы'}
            on={isOpen}
            onFlip={() => change({ visibility: isOpen ? 'request' : 'open' })}
          />
        </Panel>
      </View>
      <LuxButton icon="checkmark" label="Сохранить" busy={profile.saving} onPress={profile.save} />

      <SectionTitle>Что показывать на странице</SectionTitle>
      <Panel flush>
        {FEATURE_LIST.map(({ key, ...texts }, i) => (
          <SwitchLine
            key={key}
            {...texts}
            divided={i > 0}
            on={profile.shows(key)}
            onFlip={() => void profile.toggleFeature(key)}
          />
        ))}
      </Panel>
      <Txt kind="note">Шлагбаум и учёт проката подключает команда OSTRA.VELUND — напишите в поддержку</Txt>
    </Column>
  );
}

export function DangerZone({ id }: { id: string }) {
  const [busy, run] = useAction();
  const replace = useReplace();
  const disband = (confirm?: ActionOptions['confirm']) =>
    void run(() => disbandTeam(id).then(() => replace('/teams')), { confirm });
  return (
    <Column style={styles.danger}>
      <Txt role="heading" kind="label" color={C.red}>
        Опасная зона
      </Txt>
      <Txt kind="note">Роспуск удалит состав, ленту и историю. Действие необратимо.</Txt>
      <HoldButton
        tint
        icon="trash-outline"
        color={C.red}
        label="Держите, чтобы распустить"
        idleSub="Зажмите на секунду"
        holdSub="Отпустите — отмена"
        busy={busy}
        onComplete={() => disband()}
        onActivate={() => disband({ title: 'Распустить?', confirmLabel: 'Распустить', tone: 'danger' })}
      />
    </Column>
  );
}

const styles = StyleSheet.create({ danger: { marginTop: 16 } });
