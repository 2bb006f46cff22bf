import {Image} from 'expo-image'
import {useRouter} from 'expo-router'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import type {ActivityRecord} from '@/api/schema/activity'
import {SymbolView} from '@/shell/icons/symbol-view'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'

/** A post among all those of a person. Opens it. */
export function PostTile({post}: {post: ActivityRecord}) {
  const {colors} = useAppTheme()
  const router = useRouter()
  const {id, title, body, mediaType, mediaUrl, posterUrl, likes, views = 0} = post
  const isVideo = mediaType === 'video'
  // A film is no picture.
  const picture = posterUrl || (isVideo ? undefined : mediaUrl)
  const ink = picture ? '#FFFFFF' : colors.secondaryText
  const figure = [type(12, '600'), styles.figure, {color: ink}]
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`查看动态：${title || body || '未命名动态'}`}
      onPress={() => router.push({pathname: '/activity-immersive', params: {initialPostId: id}})}
      style={({pressed}) => [styles.tile, {backgroundColor: colors.elevated}, pressed && underFinger]}
    >
      {picture ? (
        <>
          <Image
            source={picture}
            recyclingKey={picture}
            contentFit="cover"
            transition={180}
            style={StyleSheet.absoluteFill}
          />
          <View style={styles.shade} />
          {isVideo && (
            <View style={styles.play}>
              <SymbolView name="play.fill" size={18} tintColor="#FFFFFF" />
            </View>
          )}
        </>
      ) : (
        <View style={styles.words}>
          <Text numberOfLines={4} style={[type(15, '600'), {color: colors.text}]}>
            {title || body}
          </Text>
        </View>
      )}
      <View style={styles.figures}>
        {likes > 0 && (
          <View style={styles.pair}>
            <SymbolView name="heart.fill" size={13} tintColor={ink} />
            <Text style={figure}>{likes}</Text>
          </View>
        )}
        <View style={styles.pair}>
          <SymbolView name="eye.fill" size={13} tintColor={ink} />
          <Text style={figure}>{views}</Text>
        </View>
      </View>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  tile: {aspectRatio: 3 / 4, margin: 1, justifyContent: 'flex-end', overflow: 'hidden'},
  shade: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: 34,
    backgroundColor: 'rgba(0, 0, 0, 0.3)',
  },
  play: {
    position: 'absolute',
    top: '50%',
    left: '50%',
    width: 40,
    height: 40,
    margin: -20,
    borderRadius: radii.round,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.45)',
  },
  words: {position: 'absolute', top: 0, left: 0, right: 0, padding: 10},
  figures: {flexDirection: 'row', alignItems: 'center', gap: 10, paddingHorizontal: 8, paddingVertical: 8},
  pair: {flexDirection: 'row', alignItems: 'center', gap: 3},
  figure: {fontVariant: ['tabular-nums']},
})
