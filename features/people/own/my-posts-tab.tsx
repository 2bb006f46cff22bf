/*
 * Shows the signed-in person's own posts as tiles, three to a row. The posts come from
 * useOwnPosts, while the public profile query serves just the empty view, which hands its state to
 * ListState and offers NoPosts as the content.
 */
import {useQuery} from '@tanstack/react-query'
import {useRouter} from 'expo-router'
import {Pressable, StyleSheet, Text} from 'react-native'
import {publicProfileQuery} from '@/api/queries/people'
import {useAuth} from '@/api/session'
import {useOwnPosts} from '@/features/feed/tab/own-posts'
import {PostTile} from '@/features/people/profile/post-tile'
import {SymbolView} from '@/shell/icons/symbol-view'
import {ListState} from '@/shell/lists/list-state'
import {pressed as underFinger, type, useAppTheme} from '@/shell/theme'
import {ProfileList, type ProfileListFrame} from './profile-list'

/** What one wrote, as pictures. */
export function MyPostsTab({list}: {list: ProfileListFrame}) {
  // The selector picks the id alone, so other changes to the user do not redraw the tab through
  // it. Without a user the id passed on is undefined.
  const profile = useQuery(publicProfileQuery(useAuth(({user}) => user?.id)))
  return (
    <ProfileList
      wide
      list={list}
      data={useOwnPosts()}
      numColumns={3}
      keyExtractor={({id}) => id}
      renderItem={({item}) => <PostTile mine post={item} />}
      ListEmptyComponent={<ListState query={profile}>{() => <NoPosts />}</ListState>}
    />
  )
}

/**
 * The whole area is one button that leads to composing a post, so an empty page still offers a
 * next step.
 */
function NoPosts() {
  const {colors} = useAppTheme()
  const router = useRouter()
  return (
    <Pressable
      accessibilityRole="button"
      onPress={() => router.push('/activity-compose-type')}
      style={({pressed}) => [styles.empty, pressed && underFinger]}
    >
      <SymbolView name="square.and.pencil" size={34} tintColor={colors.tertiaryText} />
      <Text style={[type(18, '600'), {color: colors.text}]}>还没有发布动态</Text>
      <Text style={[type(15), styles.line, {color: colors.secondaryText}]}>分享照片、视频或此刻的想法</Text>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  empty: {minHeight: 220, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 24, gap: 8},
  line: {textAlign: 'center'},
})
