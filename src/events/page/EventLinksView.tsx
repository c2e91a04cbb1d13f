/*
 * Shows the ways to discuss an event and to read its regulation: a row for the chat inside the
 * app, a sideways strip of messenger chips, and a row for the regulation. EventLinksView picks
 * which of them appear from the event and its props, and hands each piece its own data. Chips and
 * the regulation open through openEventLink, while the in-app row goes through openTourChat, which
 * asks the server for the chat before it navigates. A missing or imported event draws nothing.
 */
import { ScrollView, StyleSheet, View } from 'react-native';

import { listOf } from '@/core/api/record';
import { usePressLock } from '@/core/load/pressLock';
import { own } from '@/core/ownKey';
import { Icon, type IconName } from '@/ui/Icon';
import { Column, Panel } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { PressScale } from '@/ui/lux';
import { C, tone } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { isImported } from '../entry';
import { type EventRecord } from '../records/event';
import { type ChatLink, type EventRegulation } from '../records/links';
import { openEventLink } from './openEventLink';
import { openTourChat } from './openTourChat';
import { Section } from './Section';

/** Without an icon, the label's first letter stands in the badge. */
type ChipLook = { label: string; icon?: IconName; color: string };

/**
 * Stands in for a chat kind that the table below lacks. Colours here have to be six-digit hex,
 * because the badge appends two digits of opacity: '1a' is 26/255, about 10%, for the fill, and
 * '66' is 40% for the border.
 */
const OTHER: ChipLook = { label: 'Чат', icon: 'chatbubbles', color: tone('#8a909a', '#656b75') };
/**
 * Keys are matched exactly, so a kind of "telegram" in small letters would get the look of OTHER.
 * MAX has no icon, which sends its chip to the text branch of the badge.
 */
const CHAT_KIND_META: Record<string, ChipLook> = {
  TELEGRAM: { label: 'Telegram', icon: 'paper-plane', color: tone('#229ED9', '#1a749f') },
  WHATSAPP: { label: 'WhatsApp', icon: 'logo-whatsapp', color: tone('#25D366', '#167c3c') },
  VK: { label: 'ВКонтакте', icon: 'logo-vk', color: tone('#0077FF', '#206dc5') },
  VIBER: { label: 'Viber', icon: 'call', color: tone('#7360F2', '#6855e3') },
  DISCORD: { label: 'Discord', icon: 'logo-discord', color: tone('#5865F2', '#535fe3') },
  MAX: { label: 'MAX', color: tone('#6E7BF2', '#505ee2') },
};

function ChatChip({ chat }: { chat: ChatLink }) {
  const { icon, color, ...kind } = own(CHAT_KIND_META, chat.kind) ?? OTHER;
  // An empty label falls back as well as an absent one: { kind: 'VK', label: '' } reads
  // «ВКонтакте».
  const label = chat.label || kind.label;
  return (
    <PressScale
      role="button"
      aria-label={`Открыть обсуждение: ${label}`}
      onPress={() => openEventLink(chat.url)}
    >
      <Column gap={5} style={styles.chip}>
        <View style={[styles.badge, { backgroundColor: color + '1a', borderColor: color + '66' }]}>
          {icon ? (
            <Icon name={icon} size={24} color={color} />
          ) : (
            <Txt kind="title" color={color} allowFontScaling={false}>
              M
            </Txt>
          )}
        </View>
        <Txt kind="caption" color={C.mu} lines={1}>
          {label}
        </Txt>
      </Column>
    </PressScale>
  );
}

function InAppChatRow({ event, accent }: { event: EventRecord; accent: string }) {
  // The chat is fetched before the screen changes, so the row is disabled while `opening` is set;
  // otherwise a second press could send the request again.
  const [opening, open] = usePressLock();
  // The parent draws this row only when inAppChat is set, but the type of `event` does not say so,
  // hence the empty object. Below, readOnly is tested before the mode, so a closed announcement
  // chat is described as read-only.
  const { readOnly, mode } = event.inAppChat ?? {};
  const who = mode === 'ANNOUNCE' ? 'Объявления организатора' : 'Участники и организатор';
  return (
    <Panel flush>
      <ListRow
        oneLine
        icon="chatbubbles"
        color={accent}
        title="Чат в приложении"
        sub={readOnly ? 'Событие завершилось — только чтение' : who}
        spoken="Открыть чат события в приложении"
        disabled={opening}
        onPress={() => void open(() => openTourChat(event.id))}
      />
    </Panel>
  );
}

/**
 * `kind` changes only the words and the icon at the right; a file and a link both open by their
 * url. An empty name gives the row the general title.
 */
const Regulation = ({
  regulation: { kind, name, url },
  accent,
}: {
  regulation: EventRegulation;
  accent: string;
}) => (
  <Section title="Регламент">
    <Panel flush>
      <ListRow
        oneLine
        icon="document-text"
        color={accent}
        title={name || 'Регламент'}
        sub={kind === 'FILE' ? 'Документ организатора' : 'Ссылка на публикацию'}
        spoken="Открыть регламент соревнования"
        right={<Icon name={kind === 'FILE' ? 'download-outline' : 'open-outline'} size={18} color={C.mu2} />}
        onPress={() => openEventLink(url)}
      />
    </Panel>
  </Section>
);

type EventLinksProps = {
  event: EventRecord | null | undefined;
  accent?: string;
  /** Both, unless one is named. */
  part?: 'chats' | 'regulation';
  /** For a page that has the chat's own card. */
  hideInApp?: boolean;
};

/**
 * `part` works by exclusion: 'chats' drops the regulation, 'regulation' drops the chats, and
 * undefined drops neither.
 */
export function EventLinksView({ event, accent = C.acc, part, hideInApp }: EventLinksProps) {
  if (!event || isImported(event)) return null;
  const chats = listOf(event.chatLinks);
  // Decides both the row and, with the links, the whole section. With hideInApp and two links the
  // chips stand alone under the messengers' title; with no links the title goes too.
  const inApp = Boolean(event.inAppChat) && !hideInApp;
  return (
    <>
      {part !== 'regulation' && (inApp || chats.length > 0) ? (
        <Section title={hideInApp ? 'Чаты в мессенджерах' : 'Чат события'}>
          {inApp ? <InAppChatRow event={event} accent={accent} /> : null}
          {chats.length > 0 ? (
            <ScrollView
              horizontal
              showsHorizontalScrollIndicator={false}
              contentContainerStyle={styles.chips}
            >
              {chats.map((chat, i) => (
                <ChatChip key={i} chat={chat} />
              ))}
            </ScrollView>
          ) : null}
        </Section>
      ) : null}
      {part !== 'chats' && event.regulation ? (
        <Regulation regulation={event.regulation} accent={accent} />
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  chips: { gap: 10 },
  chip: { minWidth: 64, maxWidth: 110, alignItems: 'center' },
  badge: {
    width: 54,
    height: 54,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 27,
    borderWidth: 1.5,
  },
});
