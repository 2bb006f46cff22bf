import type Animated from 'react-native-reanimated'
import type {AnimatedRef} from 'react-native-reanimated'
import Sortable from 'react-native-sortables'
import {sortMachines} from '@/api/queries/machinery'
import type {MachineItem} from '@/api/schema/machinery'
import {MachineRow, orTell} from './machine-row'

type SortableMachinesProps = {
  machines: MachineItem[]
  /** The page, which scrolls by itself when a row is carried near its edge. */
  page: AnimatedRef<Animated.ScrollView>
}

/** The rows can be picked up by a long press and put elsewhere. */
export const SortableMachines = ({machines, page}: SortableMachinesProps) => (
  <Sortable.Grid
    data={machines}
    keyExtractor={(machine) => JSON.stringify(machine)}
    renderItem={({item, index}) => <MachineRow machine={item} index={index} />}
    onDragEnd={({data}) => orTell(sortMachines(data))}
    scrollableRef={page}
    autoScrollActivationOffset={72}
    dragActivationDelay={280}
    activeItemScale={1.025}
    activeItemOpacity={0.94}
    inactiveItemOpacity={1}
  />
)
