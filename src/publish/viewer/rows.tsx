import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { type Story, type StoryGroup } from '@/feed/records';
import { Pressable } from '@/platform/screen/Pressable';
import { IconButton } from '@/ui/controls/IconButton';
import { Icon, type IconName } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { C_DARK } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type storyActions } from './storyActions';

// What stands above and below a story. `details` are missing until the story has been read alone.

type AuthorRowProps = { group: StoryGroup; details?: Story; onClose: () => void };

export const AuthorRow = ({ group, details, onClose }: AuthorRowProps) => (
  <Row style={styles.author}>
    <Pressable
      role="link"
      onPress={() => router.replace(apiPath`/passport/${group.userId}`)}
      style={styles.name}
    >
      <Txt kind="h2" color="#fff" lines={1}>
        {group.isMe ? 'Ваша история' : group.name || 'Райдер'}
      </Txt>
      <Icon name="chevron-forward" size={14} color={C_DARK.mu} />
    </Pressable>
    <View style={styles.gap} />
    {details?.isOwner ? (
      <Row gap={5} accessible role="note" aria-label={`Просмотры: ${details.views ?? 0}`}>
        <Icon name="eye-outline" size={17} color="#fff" />
        <Txt weight="700" color="#fff">
          {details.views ?? 0}
        </Txt>
      </Row>
    ) : null}
    <IconButton bare icon="close" label="Закрыть" size={48} color="#fff" onPress={onClose} />
  </Row>
);

type ActionRowProps = ReturnType<typeof storyActions> & {
  details?: Story;
  onLike: () => void;
  onComments: () => void;
};

export const ActionRow = ({
  details,
  onLike,
  onComments,
  shareStory,
  confirmDelete,
  report,
}: ActionRowProps) => (
  <Row gap={4} style={styles.actions}>
    {details?.liked ? (
      <Action icon="heart" color={C_DARK.red} label="Убрать лайк" count={details.likes} onPress={onLike} />
    ) : (
      <Action icon="heart-outline" label="Лайк" count={details?.likes} onPress={onLike} />
    )}
    <Action icon="chatbubble-outline" label="Комментарии" count={details?.comments} onPress={onComments} />
    <Action icon="share-social-outline" label="Поделиться" onPress={shareStory} />
    <View style={styles.gap} />
    {details?.isOwner ? (
      <Action icon="trash-outline" label="Удалить" onPress={confirmDelete} />
    ) : (
      <Action icon="flag-outline" label="Пожаловаться" onPress={report} />
    )}
  </Row>
);

type ActionProps = {
  icon: IconName;
  label: string;
  color?: string;
  count?: number | null;
  onPress: () => void;
};

const Action = ({ icon, label, color = '#fff', count, onPress }: ActionProps) => (
  <Pressable role="button" aria-label={label} onPress={() => onPress()} style={styles.action}>
    <Icon name={icon} size={26} color={color} />
    {count ? (
      <Txt weight="700" color="#fff">
        {count}
      </Txt>
    ) : null}
  </Pressable>
);

const styles = StyleSheet.create({
  author: { paddingLeft: 14, paddingRight: 2 },
  name: { flexDirection: 'row', alignItems: 'center', flexShrink: 1, gap: 3, height: 48 },
  gap: { flex: 1 },
  actions: { paddingHorizontal: 4, paddingVertical: 4 },
  action: { flexDirection: 'row', alignItems: 'center', gap: 6, height: 52, paddingHorizontal: 12 },
});
