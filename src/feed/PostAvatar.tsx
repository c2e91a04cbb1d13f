import { StyleSheet, View } from 'react-native';

import { ClubLogoBadge } from '@/people/ClubLogoBadge';
import { Avatar } from '@/ui/media/Avatar';

import { type Post } from './records';

/** The author's face; on a club's post, with the logos of the clubs that see it. */
export const PostAvatar = ({ post, size, badge }: { post: Post; size: number; badge: number }) => (
  <View>
    <Avatar uri={post.avatarUrl} name={post.userName} size={size} />
    {post.visibility === 'CLUB' ? (
      <ClubLogoBadge urls={post.clubLogoUrls} size={badge} style={styles.badge} />
    ) : null}
  </View>
);

const styles = StyleSheet.create({ badge: { position: 'absolute', right: -6, bottom: -6 } });
