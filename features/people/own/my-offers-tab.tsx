/*
 * Lists what a person offers, one card each with cover, title and place. A single query feeds the
 * list as well as its empty view, so loading, failure and having no offers are told apart there.
 * From a card one gets to the offer's page, or by the gear to managing it.
 */
import {useQuery} from '@tanstack/react-query'
import {useRouter} from 'expo-router'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {myAbilitiesQuery} from '@/api/queries/abilities'
import type {Ability} from '@/api/schema/ability'
import {ListPicture} from '@/features/cards/cover/list-picture'
import {abilityGalleryPhotos} from '@/features/offers/page/gallery-photos'
import {IconButton} from '@/shell/controls/icon-button'
import {SymbolView} from '@/shell/icons/symbol-view'
import {ListState} from '@/shell/lists/list-state'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {ProfileList, type ProfileListFrame} from './profile-list'

/** What one offers. */
export function MyOffersTab({list, userId}: {list: ProfileListFrame; userId: string}) {
  // MyProfile prefetches this same query with the same id, so the tab can start from that cache
  // entry. Until there is data the list gets an empty array, which brings up the empty view.
  const offers = useQuery(myAbilitiesQuery(userId))
  return (
    <ProfileList
      list={list}
      data={offers.data ?? []}
      keyExtractor={({id}) => id}
      renderItem={({item}) => <OfferCard offer={item} />}
      ListEmptyComponent={
        <ListState
          query={offers}
          loading={{line: '正在加载能力集…'}}
          empty={{line: '还没有能力集，先创建一个能力主页'}}
        />
      }
    />
  )
}

/** The first picture there is; without any, a built-in one. */
function coverOf({publication}: Ability) {
  const {imageUrl, mediaItems, thumbnailUrl} = publication
  // An item needs both the image type and an address; videos and images without one are passed
  // over.
  const photo = mediaItems?.find(({mediaType, mediaUrl}) => mediaType === 'image' && mediaUrl)
  // Empty strings are skipped like missing values. With imageUrl '' and a video ahead of the image
  // 'b.jpg' in mediaItems, the cover is 'b.jpg'.
  return imageUrl || photo?.mediaUrl || thumbnailUrl || abilityGalleryPhotos(publication)[0]
}

/**
 * The gear lies beside the pressable area, not inside it, and is placed over its corner, so
 * pressing it does not open the offer as well.
 */
function OfferCard({offer}: {offer: Ability}) {
  const {colors} = useAppTheme()
  const router = useRouter()
  const {id, title, location} = offer
  return (
    <View style={[styles.card, {backgroundColor: colors.surface, borderColor: colors.separator}]}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`打开能力集：${title}`}
        onPress={() => router.push({pathname: '/abilities/[id]', params: {id, origin: 'mine'}})}
        style={({pressed}) => pressed && underFinger}
      >
        <View style={[styles.cover, {backgroundColor: colors.primaryButtonSoft}]}>
          <ListPicture source={coverOf(offer) ?? ''} />
        </View>
        <View style={styles.words}>
          <Text numberOfLines={1} style={[type(17, '700'), {color: colors.text}]}>
            {title}
          </Text>
          <Text numberOfLines={1} style={[type(15), {color: colors.secondaryText}]}>
            {location || '服务地点待完善'}
          </Text>
        </View>
      </Pressable>
      <IconButton
        label={`管理${title}`}
        onPress={() => router.push({pathname: '/abilities/manage/[id]', params: {id}})}
        style={[styles.manage, {backgroundColor: colors.primaryButtonSoft}]}
      >
        <SymbolView name="gearshape" size={20} tintColor={colors.text} />
      </IconButton>
    </View>
  )
}

/**
 * The gear floats over the text block, 14 from the right edge. The right padding of 72 keeps long
 * titles from running beneath it, leaving 58 for the button and a gap. Hiding the overflow lets
 * the cover follow the card's rounded corners.
 */
const styles = StyleSheet.create({
  card: {
    marginHorizontal: 16,
    marginTop: 12,
    borderRadius: radii.card,
    borderWidth: StyleSheet.hairlineWidth,
    overflow: 'hidden',
  },
  cover: {height: 168},
  words: {gap: 2, padding: 14, paddingRight: 72},
  manage: {position: 'absolute', right: 14, bottom: 14, borderRadius: radii.round},
})
