import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { dial } from '@/core/links/links';
import { Icon } from '@/ui/Icon';
import { ListRow } from '@/ui/ListRow';
import { openExternal } from '@/ui/openExternal';
import { showToast } from '@/ui/sheets';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type ContactLink, contactLinks } from './contacts';
import { type ProviderRecord } from './records';

type ContactsSheetProps = { provider: ProviderRecord | null; onClose: () => void };

/**
 * For a provider whose contacts are not locked: `openContacts(provider)` at the tap, and `<ContactsSheet {...sheet} />`
 * on the screen.
 */
export function useContacts() {
  const [provider, setProvider] = useState<ProviderRecord | null>(null);
  function openContacts(chosen: ProviderRecord): void {
    if (contactLinks(chosen.contacts).length === 0) {
      showToast({ text: 'Провайдер пока не указал контакты', tone: 'info' });
      return;
    }
    // It only earns the right to a review: the rider neither waits for it nor hears of its failure.
    api.post(apiPath`/providers/${chosen.id}/contact`).catch(() => {});
    setProvider(chosen);
  }
  return { openContacts, sheet: { provider, onClose: () => setProvider(null) } satisfies ContactsSheetProps };
}

export function ContactsSheet({ provider, onClose }: ContactsSheetProps) {
  function follow({ url }: ContactLink) {
    if (url.startsWith('tel:')) dial(url.slice('tel:'.length));
    else openExternal(url);
    onClose();
  }
  return (
    <AppSheet scroll visible={provider !== null} onClose={onClose} title={provider?.name || 'Контакты'}>
      <Txt kind="bodySm" color={C.mu} center style={styles.lead}>
        Свяжитесь удобным способом — договаривайтесь о деталях напрямую.
      </Txt>
      {contactLinks(provider?.contacts).map((link) => (
        <ListRow
          key={link.icon}
          divided
          icon={link.icon}
          color={C.acc}
          title={link.label}
          right={<Icon name="open-outline" size={17} color={C.mu2} />}
          onPress={() => follow(link)}
        />
      ))}
    </AppSheet>
  );
}

const styles = StyleSheet.create({ lead: { paddingHorizontal: 24, marginBottom: 14 } });
