import { useRef } from 'react';
import { View, type ViewStyle } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import Animated, { useAnimatedRef } from 'react-native-reanimated';
import Sortable from 'react-native-sortables';
import { getThemeColors } from '@/foundation/palette';
import { texts } from '@/foundation/texts/Localization';
import { theme } from '../base/theme';
import { Icon } from '../parts/Icon';
import type { Identified } from './Pages';
import { heightOfRow, type Row } from './RowComponent';

interface SortBoardProps<Item> {
  items: Item[];
  rowOf: (item: Item) => Row;
  onSort: (items: Item[]) => void;
  testID: string;
}

/** For keyboards: the arrows move a record whose grip has the focus. */
const stepOf = ({ nativeEvent }: { nativeEvent: { key: string } }) =>
  ({ ArrowUp: -1, ArrowDown: 1 })[nativeEvent.key] ?? 0;

const line: ViewStyle = { flexDirection: 'row', alignItems: 'center', borderBottomWidth: 1 };
const handle: ViewStyle = { width: 60, height: 48, alignItems: 'center', justifyContent: 'center' };

/** Records that are dragged into another order by the grip at their end. Fetched when somebody wants to. */
export default function SortBoard<Item extends Identified>({ items, rowOf, onSort, testID }: SortBoardProps<Item>) {
  const scroll = useAnimatedRef<Animated.ScrollView>();
  const colors = getThemeColors();
  const move = (item: Item, step: number) => {
    const place = items.indexOf(item);
    if (!step || !items[place + step]) return;
    const sorted = items.filter(other => other !== item);
    sorted.splice(place + step, 0, item);
    onSort(sorted);
  };
  /** A browser that stood still hears of a whole drag at once, and then the board moves nothing. */
  const drag = useRef({ y: 0, hasMoved: false }).current;
  const begin = (y: number) => Object.assign(drag, { y, hasMoved: false });
  const end = (item: Item, y: number) => {
    const place = items.indexOf(item);
    const rows = Math.trunc((y - drag.y) / heightOfRow(rowOf(item)));
    if (!drag.hasMoved) move(item, Math.max(-place, Math.min(items.length - 1 - place, rows)));
  };
  const ground = { backgroundColor: colors.secondaryContent, borderColor: colors.borderContent };
  return (
    <GestureHandlerRootView style={{ flex: 1 }}>
      <Animated.ScrollView ref={scroll} contentContainerStyle={theme(colors).tablet_center} testID={testID}>
        <Sortable.Grid
          data={items}
          columns={1}
          keyExtractor={({ id }) => String(id)}
          scrollableRef={scroll}
          customHandle
          // A grip is good for nothing else, so the finger need not wait on it.
          dragActivationDelay={0}
          dragActivationFailOffset={Number.POSITIVE_INFINITY}
          activeItemScale={1.02}
          renderItem={({ item }) => (
            <View style={[line, ground]}>
              <View style={{ flex: 1, height: heightOfRow(rowOf(item)), pointerEvents: 'none' }}>
                {rowOf(item).renderComponent()}
              </View>
              <Sortable.Handle>
                <View
                  style={handle}
                  role="button"
                  tabIndex={0}
                  aria-label={texts.word_reorder}
                  {...({
                    onKeyDown: (event: any) => move(item, stepOf(event)),
                    onPointerDown: (event: any) => begin(event.clientY),
                    onPointerUp: (event: any) => end(item, event.clientY),
                  } as object)}
                  testID={`${testID}-grip`}
                >
                  <Icon name="drag-horizontal-variant" color={colors.iconSecondary} />
                </View>
              </Sortable.Handle>
            </View>
          )}
          onOrderChange={() => {
            drag.hasMoved = true;
          }}
          onDragEnd={({ data }) => drag.hasMoved && onSort(data)}
        />
      </Animated.ScrollView>
    </GestureHandlerRootView>
  );
}
