import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { dotted } from '@/core/text/names';
import { firstName } from '@/people/names';
import { PersonRow } from '@/people/PersonRow';
import { PhoneField } from '@/people/PhoneField';
import { Pressable } from '@/platform/screen/Pressable';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { Toggle } from '@/ui/controls/Toggle';
import { Label } from '@/ui/form';
import { Icon } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { Avatar } from '@/ui/media/Avatar';
import { NotLoaded } from '@/ui/NotLoaded';
import { showToast } from '@/ui/sheets';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { GRN } from '../outing/kinds';
import { type Invitees, personFromText, personFromUser, type Rider } from './invitees';

type InviteSheetProps = { visible: boolean; invitees: Invitees; onClose: () => void };

export function InviteSheet({ visible, invitees, onClose }: InviteSheetProps) {
  const [text, setText] = useState('');

  /** False while the number is not complete. */
  function addFromSearch(): boolean {
    if (!text.trim()) return true;
    const person = personFromText(text.trim());
    if (person) {
      invitees.add(person);
      setText('');
    } else {
      showToast({
        text: 'Введите номер полностью: +7 (900) 123-45-67 или +375 (29) 123-45-67',
        tone: 'danger',
      });
    }
    return person !== null;
  }

  return (
    <AppSheet visible={visible} title="Пригласить на выезд" scroll snapTo="88%" onClose={onClose}>
      <Column gap={12} style={styles.body}>
        <Row style={styles.search}>
          <PhoneField
            orId
            aria-label="Номер телефона или Ostra ID"
            placeholder="+7 (900) 123-45-67 или Ostra ID"
            returnKeyType="done"
            style={styles.field}
            value={text}
            onChangeText={setText}
            onSubmitEditing={addFromSearch}
          />
          <IconButton
            icon="add"
            color={GRN}
            label="Добавить по номеру или Ostra ID"
            onPress={addFromSearch}
          />
        </Row>
        {invitees.loading ? (
          <Spinner color={GRN} />
        ) : (
          <>
            <Frequent riders={invitees.frequent} invitees={invitees} />
            <Clubs invitees={invitees} />
            <Friends invitees={invitees} />
            {invitees.hasFailed ? (
              <NotLoaded reload={invitees.reload}>Не все друзья и клубы загрузились</NotLoaded>
            ) : null}
          </>
        )}
        <Button
          label={dotted('Готово', invitees.summary)}
          color={GRN}
          onPress={() => {
            if (addFromSearch()) onClose(); // whoever was typed is meant to come, too
          }}
        />
      </Column>
    </AppSheet>
  );
}

const spoken = (isChosen: boolean, name: string) => `${isChosen ? 'Не приглашать' : 'Пригласить'}: ${name}`;

const Frequent = ({ riders, invitees }: { riders: Rider[]; invitees: Invitees }) =>
  riders.length ? (
    <View>
      <Label>Часто ездите вместе</Label>
      <ScrollView horizontal showsHorizontalScrollIndicator={false} keyboardShouldPersistTaps="handled">
        {riders.map((rider) => {
          const isChosen = invitees.has(rider);
          return (
            <Pressable
              key={rider.id}
              role="button"
              aria-label={spoken(isChosen, rider.name || 'райдер')}
              onPress={() => invitees.togglePerson(personFromUser(rider))}
              style={styles.face}
            >
              <View style={[styles.ring, isChosen && { borderColor: GRN }]}>
                <Avatar uri={rider.avatarUrl} name={rider.name} size={50} />
                {isChosen ? (
                  <View style={styles.tick}>
                    <Icon name="checkmark-circle" size={20} color={GRN} />
                  </View>
                ) : null}
              </View>
              <Txt kind="caption" lines={1}>
                {firstName(rider.name)}
              </Txt>
            </Pressable>
          );
        })}
      </ScrollView>
    </View>
  ) : null;

const Clubs = ({ invitees: { teams, clubIds, toggleClub } }: { invitees: Invitees }) =>
  teams.length ? (
    <View>
      <Label>Клубы</Label>
      <Panel flush>
        {teams.map(({ id, name }, i) => (
          <ListRow
            key={id}
            divided={i > 0}
            icon="flag"
            color={GRN}
            title={name ?? ''}
            sub="Карточка выезда в чате клуба"
            onPress={() => toggleClub(id)}
            actions={
              <Toggle
                label={`Пригласить клуб ${name}`}
                color={GRN}
                value={clubIds.includes(id)}
                onChange={() => toggleClub(id)}
              />
            }
          />
        ))}
      </Panel>
    </View>
  ) : null;

const Friends = ({ invitees }: { invitees: Invitees }) => (
  <View>
    <Label>Друзья</Label>
    {invitees.friends.length ? (
      <Panel flush>
        {invitees.friends.map((friend, i) => {
          const isChosen = invitees.has(friend);
          return (
            <PersonRow
              key={friend.id}
              divided={i > 0}
              person={friend}
              title={friend.name || 'Без имени'}
              sub={dotted(friend.city, friend.bike)}
              beside={null}
              spoken={spoken(isChosen, friend.name || 'друг')}
              right={
                <Icon
                  name={isChosen ? 'checkmark-circle' : 'add-circle-outline'}
                  size={26}
                  color={isChosen ? GRN : C.mu}
                />
              }
              onPress={() => invitees.togglePerson(personFromUser(friend))}
            />
          );
        })}
      </Panel>
    ) : invitees.hasFailed ? null : (
      <Txt kind="bodySm" color={C.mu}>
        Друзей в приложении нет. Пригласите по номеру телефона или Ostra ID.
      </Txt>
    )}
  </View>
);

const styles = StyleSheet.create({
  body: { paddingHorizontal: 16 },
  search: { alignItems: 'flex-start' },
  field: { flex: 1 },
  face: { width: 72, alignItems: 'center', gap: 4 },
  ring: { padding: 2, borderWidth: 2, borderColor: 'transparent', borderRadius: 19 },
  tick: { position: 'absolute', right: -4, bottom: -4, borderRadius: 10, backgroundColor: C.bg2 },
});
