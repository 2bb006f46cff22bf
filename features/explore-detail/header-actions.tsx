import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {IconButton} from '@/shell/icon-button'
import {Heart, HeartSolid, ShareIos} from '@/shell/icons/glyphs'
import {shareText} from '@/shell/share-text'
import {useAppTheme} from '@/shell/theme'

/** The like is a sign for oneself: it lasts as long as the page. */
export function HeaderActions({title, description}: {title: string; description: string}) {
  const {colors} = useAppTheme()
  const [liked, setLiked] = useState(false)
  return (
    <View style={styles.row}>
      <IconButton
        label="分享"
        onPress={() => void shareText(`${title}\n${description}`)}
        style={styles.button}
      >
        <ShareIos size={19} color={colors.text} />
      </IconButton>
      <IconButton label={liked ? '取消点赞' : '点赞'} onPress={() => setLiked(!liked)} style={styles.button}>
        {liked ? (
          <HeartSolid size={19} color={colors.destructive} />
        ) : (
          <Heart size={19} color={colors.text} />
        )}
      </IconButton>
    </View>
  )
}

const styles = StyleSheet.create({
  // Reaches into the title's empty end, which keeps the title in the middle.
  row: {flexDirection: 'row', marginLeft: -36},
  button: {width: 40},
})
