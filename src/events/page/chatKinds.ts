/*
 * Holds the messengers that a chat link can belong to, with the words, icon and sample address for
 * each, and finds one by its key.
 */
import { type IconName } from '@/ui/Icon';

type ChatKind = { key: string; label: string; icon: IconName; hint: string };

/**
 * Declared apart because it serves twice: as the last choice in the list and as the answer for an
 * unknown key.
 */
const OTHER: ChatKind = { key: 'OTHER', label: 'Другое', icon: 'link', hint: 'https://…' };

/** Where the riders of an event may talk outside the app. */
export const CHAT_KINDS: readonly ChatKind[] = [
  { key: 'TELEGRAM', label: 'Telegram', icon: 'paper-plane', hint: 't.me/…' },
  { key: 'WHATSAPP', label: 'WhatsApp', icon: 'logo-whatsapp', hint: 'chat.whatsapp.com/…' },
  { key: 'VK', label: 'ВКонтакте', icon: 'people', hint: 'vk.com/…' },
  { key: 'MAX', label: 'MAX', icon: 'chatbubbles', hint: 'max.ru/…' },
  { key: 'VIBER', label: 'Viber', icon: 'call', hint: 'invite.viber.com/…' },
  { key: 'DISCORD', label: 'Discord', icon: 'game-controller', hint: 'discord.gg/…' },
  OTHER,
];

/**
 * Never undefined: 'VK' finds its entry, while 'vk' or an empty key gives OTHER.
 */
export const chatKindOf = (key: string): ChatKind => CHAT_KINDS.find((kind) => kind.key === key) ?? OTHER;
