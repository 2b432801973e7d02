/*
 * Draws the board customers look at: one panel of ready orders and one of orders in progress. The
 * orders arrive through the event named in `about`, which `WorkstationManager` sends while this
 * screen has the focus. The base class holds them and the current time, and calls `board` to draw
 * them. Both panels share the same drawing code and differ in their `PanelLook`.
 */
import { ScrollView, Text, View } from 'react-native';
import { formatOrderDisplayLabel } from '@/foundation/format/names';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { workstationBoards } from '@/foundation/texts/workstations/workstationBoards';
import type { OrderProgress } from '@/models/workstations/Workstation';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import IconButton from '@/ui/controls/IconButton';
import { Icon } from '@/ui/parts/Icon';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import BottomSheetSafeAreaMarginComponent from '@/ui/sheets/BottomSheetSafeAreaMarginComponent';
import { getInProgressOrders, getReadyOrders, getTimeElapsed } from './progress';
import { WorkstationBoard } from './WorkstationBoard';

const texts = textsOf(workstationBoards);

/**
 * What sets the two panels apart. `isStrong` also tells the rows that their orders are ready, so
 * it decides more than colour.
 */
interface PanelLook {
  title: string;
  icon: string;
  empty: string;
  /** On a strong ground, for what people are waiting for. */
  isStrong: boolean;
}

/**
 * Names ending in `_strong` or `_wide` are laid over the plain style of the same name, so they
 * hold just what differs.
 */
const styles = (colors: Palette) => ({
  panels: { flex: 1, gap: 16, padding: 16 },
  panels_wide: { flexDirection: 'row' },
  panel: { flex: 1, backgroundColor: colors.secondaryContent, borderRadius: 16, overflow: 'hidden' },
  panel_strong: { backgroundColor: '#078270' },
  head: { flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24, paddingVertical: 16 },
  title: { flexShrink: 1, fontFamily: FontFamily.special_bold, fontSize: 32, color: colors.primaryText },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    paddingHorizontal: 24,
    paddingVertical: 12,
    borderTopWidth: 1,
    borderTopColor: colors.borderContent,
  },
  row_strong: { borderTopColor: 'rgba(255, 255, 255, 0.25)' },
  label: { minWidth: 96, fontFamily: FontFamily.bold, fontSize: 36, color: colors.primaryText },
  name: { flex: 1, fontFamily: FontFamily.medium, fontSize: 24, color: colors.primaryText },
  time: { fontFamily: FontFamily.regular, fontSize: 20, color: colors.secondaryText },
  on_strong: { color: colors.textOnDark },
  nothing: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 16, padding: 24 },
  nothing_text: { fontFamily: FontFamily.regular, fontSize: 20, textAlign: 'center', color: colors.secondaryText },
  settings: { position: 'absolute', top: 24, right: 24 },
});

/** Tells customers whose order is being made, and whose is ready. */
class WorkstationStatusMainView extends WorkstationBoard<OrderProgress> {
  protected override hasSound = false;

  /**
   * `event` and `key` have to match the dispatch in `WorkstationManager`: the orders are read from
   * the payload under `workstationOrderStatuses`.
   */
  about() {
    return {
      name: 'WorkstationStatusMainView',
      testID: 'status-board',
      event: 'WORKSTATION_STATUS_CHANGED',
      key: 'workstationOrderStatuses',
    } as const;
  }

  /**
   * The time shown depends on the panel: a ready order counts from its completion, one in progress
   * from its start. An order ready for 3 minutes after 10 minutes of work thus shows the 3.
   */
  renderOrderRow({ orderId, sequence, customerName, startedAt, completedAt }: OrderProgress, isReady: boolean) {
    const { row, row_strong, label, name, time, on_strong } = this.styles;
    // False for orders in progress. React Native skips false entries in a style array, so the
    // plain colours remain.
    const ink = isReady && on_strong;
    return (
      <View key={orderId} style={[row, isReady && row_strong]} testID={`status-board-order-${orderId}`}>
        <Text style={[label, ink]} numberOfLines={1}>
          {formatOrderDisplayLabel({ sequence, id: orderId })}
        </Text>
        <Text style={[name, ink]} numberOfLines={1}>
          {customerName ?? ''}
        </Text>
        <Text style={[time, ink]}>{getTimeElapsed(isReady ? completedAt : startedAt, this.state.now)}</Text>
      </View>
    );
  }

  private renderPanel(orders: OrderProgress[], { title, icon, empty, isStrong }: PanelLook) {
    // Stands last in each style array below, because later entries win and it has to replace the
    // dark text colour.
    const ink = isStrong && this.styles.on_strong;
    // `Icon` takes its colour as a property, so the choice made by `ink` is repeated here as a
    // value.
    const color = isStrong ? this.colors.textOnDark : this.colors.primaryText;
    return (
      <View style={[this.styles.panel, isStrong && this.styles.panel_strong]}>
        <View style={this.styles.head}>
          <Icon name={icon} size={48} color={color} />
          <Text style={[this.styles.title, ink]} accessibilityRole="header" numberOfLines={1}>
            {title}
          </Text>
        </View>
        {orders.length > 0 ? (
          <ScrollView showsVerticalScrollIndicator={false}>
            {orders.map(order => this.renderOrderRow(order, isStrong))}
          </ScrollView>
        ) : (
          <View style={this.styles.nothing}>
            <Icon
              name={isStrong ? 'check-circle-outline' : icon}
              size={60}
              color={isStrong ? color : this.colors.secondaryText}
            />
            <Text style={[this.styles.nothing_text, ink]}>{empty}</Text>
          </View>
        )}
      </View>
    );
  }

  /**
   * Ready orders come first: on the left when the screen is wide, otherwise on top. Each panel has
   * `flex: 1`, so both keep the same share however many orders they hold, and longer lists scroll
   * inside.
   */
  renderBoard(orders: readonly OrderProgress[]) {
    return (
      <View style={[this.styles.panels, this.wide && this.styles.panels_wide]}>
        {this.renderPanel(getReadyOrders(orders), {
          title: texts.workstation_order_status_ready,
          icon: 'check-circle',
          empty: texts.workstation_order_status_empty_ready_text,
          isStrong: true,
        })}
        {this.renderPanel(getInProgressOrders(orders), {
          title: texts.workstation_order_status_in_progress,
          icon: 'timer-sand',
          empty: texts.workstation_order_status_empty_text,
          isStrong: false,
        })}
      </View>
    );
  }

  /**
   * The single card for an empty board appears when there are no orders whatever. If just one kind
   * is missing, both panels stay and the empty one shows its own text.
   */
  board(orders: readonly OrderProgress[]) {
    return (
      <>
        <BottomSheetSafeAreaMarginComponent type="top" />
        {this.withNotices(
          orders.length > 0 ? (
            this.renderBoard(orders)
          ) : (
            <InfoCardComponent
              icon="clipboard-text-clock-outline"
              title={texts.workstation_order_status_empty_title}
              subtitle={texts.workstation_order_status_empty_text}
              testID="status-board-empty"
            />
          ),
        )}
        {this.renderSettings()}
      </>
    );
  }

  /**
   * The base view is kept and the settings button added, so the device can still be set up while
   * no orders have come.
   */
  protected override waiting() {
    return (
      <>
        {super.waiting()}
        {this.renderSettings()}
      </>
    );
  }

  /**
   * Placed absolutely in the top right corner. It is drawn after the board in both callers, which
   * keeps it above the panels and within reach of a finger.
   */
  private renderSettings() {
    return (
      <IconButton
        icon="cog-outline"
        label={texts.workstation_settings}
        onPress={this.handleOnPressSettings}
        style={this.styles.settings}
        testID="status-board-settings"
      />
    );
  }
}

/**
 * `styles` is handed over as a function because its colours depend on the palette in use.
 */
export default withAppearance(WorkstationStatusMainView, styles);
