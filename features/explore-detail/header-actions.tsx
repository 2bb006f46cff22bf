import {useState} from 'react'
import {Pressable, StyleSheet, View} from 'react-native'
import {Heart, HeartSolid, ShareIos} from '@/shell/icons/glyphs'
import {shareText} from '@/shell/share-text'
import {useAppTheme} from '@/shell/theme'

/** The like is a sign for oneself: it lasts as long as the page. */
export function HeaderActions({title, description}: {title: string; description: string}) {
  const {colors} = useAppTheme()
  const [liked, setLiked] = useState(false)
  return (
    <View style={styles.row}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel="分享"
        onPress={() => void shareText(`${title}\n${description}`)}
        style={({pressed}) => [styles.button, pressed && styles.pressed]}
      >
        <ShareIos size={19} color={colors.text} />
      </Pressable>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={liked ? '取消点赞' : '点赞'}
        onPress={() => setLiked(!liked)}
        style={({pressed}) => [styles.button, pressed && styles.pressed]}
      >
        {liked ? (
          <HeartSolid size={19} color={colors.destructive} />
        ) : (
          <Heart size={19} color={colors.text} />
        )}
      </Pressable>
    </View>
  )
}

const styles = StyleSheet.create({
  // Reaches into the title's empty end, which keeps the title in the middle.
  row: {flexDirection: 'row', marginLeft: -36},
  button: {width: 40, height: 44, alignItems: 'center', justifyContent: 'center'},
  pressed: {opacity: 0.5},
})
