/*
 * Lays out the open work of a kitchen as cards in one to three columns, one card for each batch of
 * tasks. Every draw groups the tasks, notes whether cards have moved, and places them in columns.
 * Scroll position, height and card tops are gathered from layout and scroll events in plain
 * fields, which the notice at the lower edge reads through countBelow(). The time of the last move
 * is shared with the cards through isSettled(), so that a press just after it is turned down.
 */
import React from 'react';
import { Dimensions, ScrollView, View } from 'react-native';
import { textsOf } from '@/foundation/texts/Localization';
import { workstationBoards } from '@/foundation/texts/workstations/workstationBoards';
import type { OrderWorkstationTask } from '@/models/workstations/OrderWorkstationTask';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import IconButton from '@/ui/controls/IconButton';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import { WorkstationBoard } from '../WorkstationBoard';
import BelowNoticeComponent from './BelowNoticeComponent';
import { getTasksGroupedByOrder, keyOf, placeBatches } from './batches';
import OrderWorkstationTaskDisplayComponent from './OrderWorkstationTaskDisplayComponent';
import { isLate } from './taskTimes';

const texts = textsOf(workstationBoards);

/** From this width on, a third column is still wide enough to be read from a step away. */
const THREE_COLUMNS = 1200;
/**
 * Keys for the columns, so there must be at least as many names as getNumberOfColumns() can
 * return.
 */
const COLUMNS = ['first', 'second', 'third'];
const GAP = 20;
/** A finger that is on its way when the cards move means what stood there before. */
const SETTLE_MS = 350;
/** The head of a card. */
const HARDLY_SEEN = 60;

const styles = () => ({
  content: { flexDirection: 'row', gap: GAP, padding: GAP },
  column: { flex: 1, gap: GAP },
});

/** What a kitchen has to make, the newest first. */
class WorkstationKitchenMainView extends WorkstationBoard<OrderWorkstationTask> {
  about() {
    return {
      name: 'WorkstationKitchenMainView',
      testID: 'kitchen',
      event: 'WORKSTATION_KITCHEN_TASK_CHANGED',
      key: 'tasks',
    } as const;
  }

  /** In which column each card stands. */
  private columns = new Map<string, number>();
  private places = '';
  /**
   * Starts at 0, far in the past, so the first cards can be pressed at once.
   */
  private movedAt = 0;
  /**
   * Has a side effect: a refused press brings up a message. With a move at 1000 ms, a press at
   * 1200 is refused and one at 1350 goes through.
   */
  private isSettled = () => {
    const isSettled = Date.now() - this.movedAt >= SETTLE_MS;
    if (!isSettled) this.toastComponent.current?.present(texts.workstation_moved);
    return isSettled;
  };

  private scroll = React.createRef<ScrollView>();
  private batches: OrderWorkstationTask[][] = [];
  /** Where each card begins, and up to where the cards are seen. */
  private tops = new Map<string, number>();
  /**
   * Plain fields and not state, as scrolling would otherwise redraw the whole board again and
   * again.
   */
  private offset = 0;
  private height = 0;

  /** Cards of which hardly more than the edge shows, the first one first. */
  private findBelow() {
    // With an offset of 0 and a height of 800 the limit is 740: a card that begins at 745 counts
    // as below, one that begins at 700 does not.
    const end = this.offset + this.height - HARDLY_SEEN;
    const below = this.batches.filter(batch => (this.tops.get(keyOf(batch)) ?? 0) > end);
    const late = below.filter(batch => isLate(batch, Date.now()));
    const canceled = below.filter(batch => batch.some(({ quantity }) => quantity === 0));
    // The two lists can overlap: a late card with a line taken off is in both and is counted in
    // both.
    return { late, canceled };
  }
  private countBelow = () => {
    const { late, canceled } = this.findBelow();
    return { late: late.length, canceled: canceled.length };
  };
  private handleOnPressBelow = () => {
    const { late, canceled } = this.findBelow();
    // Cards stand in several columns, so the first in the list need not be the highest. The
    // smallest top is taken: of 900 and 1400, the view goes to 900.
    const tops = [...late, ...canceled].map(batch => this.tops.get(keyOf(batch))!);
    this.scroll.current?.scrollTo({ y: Math.min(...tops), animated: true });
  };

  /** A card that joins the others at the end moves none of them. */
  private watchMoves(batches: OrderWorkstationTask[][]) {
    const keys = batches.map(keyOf);
    // Cards that have left the board must not leave their old position behind.
    for (const key of this.tops.keys()) if (!keys.includes(key)) this.tops.delete(key);
    // The comma ends each key, so that "1," is not taken for the beginning of "12,".
    const places = keys.map(key => `${key},`).join('');
    // From "a,b," to "a,b,c," nothing has moved; "c,a,b," and "a," both count as a move. Before
    // the first cards the string is empty, and everything starts with that.
    if (!places.startsWith(this.places)) this.movedAt = Date.now();
    this.places = places;
  }

  handleOnPressHistory = () => navigate(this.props.navigation, Screens.WORKSTATION_KITCHEN_LIST);
  handleOnRefused = () => this.toastComponent.current?.present(texts.workstation_not_saved, 'negative');

  protected override header() {
    return {
      title: this.state.workstation?.name ?? '',
      testIDPrefix: 'kitchen',
      rightButton: () => (
        <>
          <IconButton
            icon="view-split-horizontal"
            label={texts.workstation_history}
            onPress={this.handleOnPressHistory}
            testID="kitchen-history"
          />
          <IconButton
            icon="cog-outline"
            label={texts.workstation_settings}
            onPress={this.handleOnPressSettings}
            testID="kitchen-settings"
          />
        </>
      ),
    };
  }

  private getNumberOfColumns() {
    if (!this.wide) return 1;
    // A width of 1200 gives three columns, 1199 gives two. The width is read anew on each draw.
    return Dimensions.get('window').width >= THREE_COLUMNS ? 3 : 2;
  }

  renderEmptyTasks() {
    // A business whose category requires a vehicle gets the general wording and icon; without a
    // category the kitchen ones are used.
    const isWash = ApplicationManager.getInstance().getBusinessCategory()?.vehicleRequired === true;
    return (
      <InfoCardComponent
        icon={isWash ? 'clipboard-list-outline' : 'chef-hat'}
        title={isWash ? texts.workstation_task_empty_title : texts.workstation_kitchen_empty_title}
        subtitle={isWash ? texts.workstation_task_empty_text : texts.workstation_kitchen_empty_text}
        testID="kitchen-empty"
      />
    );
  }

  board(tasks: readonly OrderWorkstationTask[]) {
    const batches = getTasksGroupedByOrder(tasks);
    // Kept for findBelow(), which runs between draws and must see the same cards as the screen.
    this.batches = batches;
    // Compares with the order of the previous draw, so it has to run once for each new set of
    // batches.
    this.watchMoves(batches);
    const count = this.getNumberOfColumns();
    const columns = placeBatches(batches, this.columns, count);
    return this.withNotices(
      batches.length ? (
        <>
          <ScrollView
            ref={this.scroll}
            style={this.theme.flex_1}
            contentContainerStyle={this.styles.content}
            scrollEventThrottle={100}
            onScroll={({ nativeEvent }) => {
              this.offset = nativeEvent.contentOffset.y;
            }}
            onLayout={({ nativeEvent }) => {
              this.height = nativeEvent.layout.height;
            }}
          >
            {columns.map((cards, place) => (
              <View key={COLUMNS[place]} style={this.styles.column}>
                {cards.map(batch => (
                  <View
                    key={keyOf(batch)}
                    onLayout={({ nativeEvent }) => this.tops.set(keyOf(batch), nativeEvent.layout.y)}
                  >
                    <OrderWorkstationTaskDisplayComponent
                      tasks={batch}
                      isSettled={this.isSettled}
                      onRefused={this.handleOnRefused}
                    />
                  </View>
                ))}
              </View>
            ))}
          </ScrollView>
          <BelowNoticeComponent find={this.countBelow} onPress={this.handleOnPressBelow} />
        </>
      ) : (
        this.renderEmptyTasks()
      ),
    );
  }
}

export default withAppearance(WorkstationKitchenMainView, styles);
