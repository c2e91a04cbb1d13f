import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { getOwnerId } from '@/core/api/token';
import { webLink } from '@/core/links/links';
import { useLoad } from '@/core/load/load';
import { Pressable } from '@/platform/screen/Pressable';
import { Button } from '@/ui/controls/Button';
import { Column, Panel, Row } from '@/ui/layout';
import { QrCode } from '@/ui/qr/QrCode';
import { shareText } from '@/ui/shareText';
import { Spinner } from '@/ui/Spinner';
import { Txt } from '@/ui/Txt';

const SIDE = 168;

/** The rider's own code: whoever scans it lands on the passport, which offers the friend request. */
export function MyCodeCard() {
  const { data: id, reload } = useLoad<string | null>('owner', (show) => getOwnerId().then(show));
  const link = id ? webLink(apiPath`/passport/${id}?add=1`) : null;
  const retry = () => void reload();
  return (
    <Panel gap={12} style={styles.card}>
      <Row gap={12}>
        {link ? (
          <QrCode value={link} size={SIDE} />
        ) : (
          <Pressable role="button" aria-label="Обновить QR-код" onPress={retry} style={styles.waiting}>
            <Spinner />
          </Pressable>
        )}
        <Column grow gap={6}>
          <Txt kind="h1">Мой код</Txt>
          <Txt kind="note">
            Покажите в паддоке: друг наводит камеру телефона — откроется ваш паспорт с кнопкой «В друзья».
          </Txt>
          {link ? null : <Button small look="plain" icon="refresh" label="Обновить" onPress={retry} />}
        </Column>
      </Row>
      <Button
        look="tinted"
        icon="share-outline"
        label="Отправить ссылку"
        spoken="Отправить ссылку на себя"
        disabled={!link}
        onPress={() => void shareText(`Добавь меня в друзья в OSTRA.VELUND: ${link}`)}
      />
    </Panel>
  );
}

const styles = StyleSheet.create({
  card: { padding: 12 },
  waiting: { width: SIDE, height: SIDE, alignItems: 'center', justifyContent: 'center' },
});
