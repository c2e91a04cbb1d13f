import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { Button } from '@/ui/controls/Button';
import { Column } from '@/ui/layout';
import { afterSheet, openConfirm, showToast } from '@/ui/sheets';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ActionChip } from '../card/ActionChip';
import { Card } from '../card/Card';
import { SaveState, useSaveState } from '../card/SaveState';
import { useEditedRecord } from '../editedRecord';
import { buildSocialUrl } from './addresses';
import { emptyLink, ownLinks, removeLink, setLink } from './ownLinks';
import { SocialPicker } from './SocialPicker';
import { SocialRow } from './SocialRow';
import { restrictionNotes, socialLabel, socialOf, SOCIALS } from './socials';

const Small = ({ children }: { children: string }) => <Txt kind="note">{children}</Txt>;

export function SocialLinksEditor() {
  const links = useEditedRecord(ownLinks, { onFocus: false });
  const [state, follow] = useSaveState();
  /** The network whose input is open. One that is not listed yet has a row only for so long. */
  const [editing, setEditing] = useState<string | null>(null);
  const [picking, setPicking] = useState(false);

  const listed = links.data ?? [];
  const isListed = (key: string) => listed.some(({ platform }) => platform === key);
  const rows = editing && !isListed(editing) ? [...listed, emptyLink(editing)] : listed;
  const free = links.data ? SOCIALS.filter(({ key }) => !isListed(key) && key !== editing) : [];

  function add(platform: string) {
    setPicking(false);
    afterSheet(() => setEditing(platform));
  }

  function commit(platform: string, handle: string) {
    setEditing((open) => (open === platform ? null : open));
    if (!handle.trim() || buildSocialUrl(platform, handle)) return void follow(setLink(platform, { handle }));
    showToast({
      text: `${socialLabel(platform)}: не сохранено. Укажите ${socialOf(platform)?.hint}.`,
      tone: 'danger',
    });
  }

  function setPublic(platform: string, isPublic: boolean) {
    setEditing(null);
    // A turn later: what was being typed is saved first, and may be this very link.
    setTimeout(() => follow(setLink(platform, { isPublic })));
  }

  async function remove(platform: string) {
    setEditing(null);
    const agreed = await openConfirm({
      title: 'Убрать площадку?',
      body: `${socialLabel(platform)} исчезнет из паспорта райдера.`,
      confirmLabel: 'Убрать',
      tone: 'danger',
    });
    if (agreed) await follow(removeLink(platform));
  }

  const mark = links.loading ? (
    <Spinner />
  ) : (
    <SaveState state={state}>
      {free.length ? (
        <ActionChip accent label="Добавить" icon="add" onPress={() => setPicking(true)} />
      ) : null}
    </SaveState>
  );
  return (
    <Card title="Соцсети и мессенджеры" glow={C.pur} right={mark}>
      <Column style={styles.text}>
        <Small>Показываются в паспорте райдера иконками — так вас находят бренды и другие райдеры.</Small>
        {links.data && !rows.length ? (
          <>
            <Txt color={C.mu}>Не добавлено</Txt>
            <Button
              look="tinted"
              icon="add-circle-outline"
              label="Добавить соцсеть"
              onPress={() => setPicking(true)}
            />
          </>
        ) : null}
        {links.error && !links.data ? (
          <Button look="plain" icon="refresh" label="Не загрузились. Повторить" onPress={links.reload} />
        ) : null}
      </Column>
      {rows.map((link) => (
        <SocialRow
          key={link.platform}
          link={link}
          editing={link.platform === editing}
          // For a network that the app does not know it can build no address.
          onEdit={() => setEditing(socialOf(link.platform) ? link.platform : null)}
          onCommit={(handle) => commit(link.platform, handle)}
          onPublic={(isPublic) => setPublic(link.platform, isPublic)}
          onRemove={() => remove(link.platform)}
        />
      ))}
      {rows.length ? (
        <Column style={styles.text}>
          <Small>Тап по строке — изменить ник · долгое нажатие — убрать площадку</Small>
          {restrictionNotes(rows).map((note) => (
            <Small key={note}>{note}</Small>
          ))}
        </Column>
      ) : null}
      <SocialPicker visible={picking} socials={free} onPick={add} onClose={() => setPicking(false)} />
    </Card>
  );
}

const styles = StyleSheet.create({ text: { paddingHorizontal: 14, paddingTop: 6, paddingBottom: 12 } });
