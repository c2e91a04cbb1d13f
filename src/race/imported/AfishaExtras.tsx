import { own } from '@/core/ownKey';
import { isImported } from '@/events/entry';
import { chatKindOf } from '@/events/page/chatKinds';
import { openEventLink } from '@/events/page/openEventLink';
import { Section } from '@/events/page/Section';
import { type EventRecord } from '@/events/records/event';
import { Column, Panel } from '@/ui/layout';
import { ListRow, type ListRowProps } from '@/ui/ListRow';
import { HUE } from '@/ui/theme';

import { ClaimBox } from './ClaimBox';

const CHAT_NAMES: Record<string, string> = {
  TELEGRAM: 'Чат в Telegram',
  WHATSAPP: 'Чат в WhatsApp',
  VK: 'Сообщество ВКонтакте',
  MAX: 'Чат в MAX',
  VIBER: 'Чат в Viber',
  DISCORD: 'Сервер Discord',
};

function linksOf({ mapUrl, locationLat, locationLng, chatLinks }: EventRecord): ListRowProps[] {
  const venue: ListRowProps = {
    icon: 'map',
    title: 'Место проведения на карте',
    sub: 'Ссылка организатора',
    spoken: 'Открыть место проведения на карте',
    onPress: () => openEventLink(mapUrl),
  };
  const chats = (chatLinks ?? []).map(({ kind, url, label }): ListRowProps => {
    const name = own(CHAT_NAMES, kind) ?? 'Чат организатора';
    return {
      icon: chatKindOf(kind).icon,
      title: label || name,
      sub: 'Оперативная связь с организатором',
      spoken: name,
      onPress: () => openEventLink(url),
    };
  });
  // With coordinates, the page's own button leads there.
  return mapUrl && (locationLat == null || locationLng == null) ? [venue, ...chats] : chats;
}

/** What an announcement has brought along from outside, and its organiser's way to take it over. */
export function AfishaExtras({ event, onClaimed }: { event: EventRecord; onClaimed: () => unknown }) {
  if (!isImported(event)) return null;
  const links = linksOf(event);
  return (
    <Column gap={12}>
      {links.length ? (
        <Section title="Материалы и связь">
          <Panel flush>
            {links.map((link, i) => (
              <ListRow key={i} {...link} color={HUE.blue} divided={i > 0} />
            ))}
          </Panel>
        </Section>
      ) : null}
      <ClaimBox key={event.id} event={event} onClaimed={onClaimed} />
    </Column>
  );
}
