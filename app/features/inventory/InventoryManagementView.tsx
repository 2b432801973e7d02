/*
 * Draws the stock overview: a ring of stock states, the items to buy, a few key figures and a ring
 * of today's movements. `fetch` gathers two answers side by side, the inventory stats and today's
 * insights, and `sections` hands them to the render methods. The insights may be missing, and the
 * parts that use them cope with null. Width matters too: `this.wide` changes the card padding, the
 * item rows and the place of the tiles.
 */
import { Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CustomerListsApi } from '@/api/customerLists';
import { InventoryApi } from '@/api/inventory';
import { getInventoryTypeAttributes } from '@/foundation/captions/inventoryAttributes';
import { formatPercent } from '@/foundation/format/money';
import { formatNameCapitalization } from '@/foundation/format/names';
import { error } from '@/foundation/logs/errors';
import type { Palette } from '@/foundation/palette';
import type { Owner } from '@/foundation/session';
import { inventoryRecords } from '@/foundation/texts/inventories/inventoryRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { sumOf, toAmount } from '@/models/amounts';
import type { OperationsInsights } from '@/models/insights/OperationsInsights';
import { InventoryType } from '@/models/inventory/Inventory';
import type { InventoryStats, InventoryStatsItem } from '@/models/inventory/InventoryStats';
import { ScheduleSegment } from '@/models/schedules/ScheduleSegment';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { Overview } from '@/ui/archetypes/Overview';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';
import { Ring } from '@/ui/charts/Ring';
import FigureTiles from '@/ui/lists/FigureTiles';
import EmptySectionComponent from '@/ui/parts/EmptySectionComponent';
import Section from '@/ui/parts/Section';
import ShortItemRow from './ShortItemRow';
import { writeQuantity } from './stockQuantity';
import { STATES, stockStates } from './stockStates';

const texts = textsOf(inventoryRecords);

interface Figures {
  stats: InventoryStats;
  /** None where somebody may not see how the business does. */
  today: OperationsInsights['inventorySummary'];
}

const styles = (colors: Palette) => ({
  card: {
    ...theme(colors).elevation2,
    alignItems: 'center',
    gap: 16,
    marginHorizontal: 24,
    padding: 16,
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderContent,
    borderRadius: 8,
  },
  card_first: { marginTop: 16 },
  // Sideways there is room to breathe.
  card_wide: { gap: 24, paddingVertical: 24 },
  legend: { alignSelf: 'stretch', flexDirection: 'row', flexWrap: 'wrap', rowGap: 8 },
  entry: { width: '50%', flexDirection: 'row', alignItems: 'center', gap: 8 },
  dot: { width: 10, height: 10, borderRadius: 5 },
  entry_text: { flexShrink: 1, fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
  moved: { alignSelf: 'stretch', flexDirection: 'row', alignItems: 'center', gap: 16 },
  figure: { fontFamily: FontFamily.bold, fontSize: 24, color: colors.primaryText },
  quiet: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
  tiles: { marginTop: 16 },
});

/** How well the shelves are filled, what must be bought today, and what has come and gone. */
class InventoryManagementView extends Overview<Figures> {
  about() {
    return {
      name: 'InventoryManagementView',
      title: texts.inventory_management,
      testID: 'inventory-management',
      event: 'INVENTORY_CHANGED',
    } as const;
  }

  async fetch({ userId, businessId }: Owner): Promise<Figures> {
    const client = ConnectionManager.getInstance(InventoryApi);
    // Both requests run at once. A failure of the stats rejects the whole `fetch`, while
    // `loadTodayInsights` catches a failed request itself and gives null, so the shelves can still
    // be shown without today's movements.
    const [stats, today] = await Promise.all([
      client.retrieveInventoryStats(userId, businessId),
      this.loadTodayInsights({ userId, businessId }),
    ]);
    return { stats, today };
  }

  private async loadTodayInsights({ userId, businessId }: Pick<Owner, 'userId' | 'businessId'>) {
    const client = ConnectionManager.getInstance(CustomerListsApi);
    // Used by the user request alone. With a `businessId` in the owner the business is asked
    // directly; without one the user's insights are asked for, and the id of the current business,
    // or null, goes along.
    const current = ApplicationManager.getInstance().getBusiness()?.id ?? null;
    try {
      const insights = businessId
        ? await client.retrieveBusinessOperationsInsights(businessId, ScheduleSegment.TODAY)
        : await client.retrieveUserOperationsInsights(userId, ScheduleSegment.TODAY, current);
      return insights.inventorySummary;
    } catch (failure) {
      error('InventoryManagementView/loadTodayInsights', failure);
      // Null leaves out the tile for the net change and puts the empty section in place of the
      // movement ring.
      return null;
    }
  }

  // What people do -------------------------------------------------------------------------------------------------------

  private openStock = () => navigate(this.props.navigation, Screens.INVENTORY_STOCK, {});
  /**
   * Arrow fields keep `this` when they are passed on as bare handlers, as happens in `menu`, the
   * tiles and the item rows.
   */
  private openDocuments = () => navigate(this.props.navigation, Screens.INVENTORY_MOVEMENT_LIST, {});
  private openItem = ({ id, name }: InventoryStatsItem) =>
    navigate(this.props.navigation, Screens.ITEM_INVENTORY_MOVEMENTS, { itemId: id, name });

  protected override menu() {
    return [
      { title: texts.inventory_stock, icon: 'package-variant-closed', onPress: this.openStock },
      { title: texts.inventory_documents, icon: 'swap-vertical', onPress: this.openDocuments },
    ];
  }

  protected override floating() {
    return {
      title: texts.inventory_movement_add,
      // Empty params: the movement form finds no saved document, begins a new one without a type,
      // and so asks for the type first.
      onPress: () => navigate(this.props.navigation, Screens.INVENTORY_MOVEMENT_DETAIL, {}),
    };
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderLegend(slices: { color: string; text: string }[]) {
    // `text` is also the key, so two slices in one legend need different texts; the label in front
    // of the number keeps equal numbers apart. At half the width an entry, two stand side by side.
    return (
      <View style={this.styles.legend}>
        {slices.map(({ color, text }) => (
          <View key={text} style={this.styles.entry}>
            <View style={[this.styles.dot, { backgroundColor: color }]} />
            <Text style={this.styles.entry_text}>{text}</Text>
          </View>
        ))}
      </View>
    );
  }

  private renderChart({ stockStatusMix, trackedItemsCount }: InventoryStats) {
    const looks = stockStates(this.colors);
    const slices = STATES.map(state => ({
      value: stockStatusMix[state],
      color: looks[state].color,
      text: `${looks[state].text}: ${stockStatusMix[state]}`,
    }));
    const isEmpty = slices.every(({ value }) => !value);
    // With nothing in any state the ring would have no part to draw, so one neutral slice of value
    // 1 fills it. The legend still gets the real slices and shows their zeros.
    const neutral = [{ value: 1, color: this.colors.primaryContent, text: '' }];
    return (
      <View style={[this.styles.card, this.styles.card_first, this.wide && this.styles.card_wide]}>
        <Ring
          slices={isEmpty ? neutral : slices.filter(({ value }) => value)}
          radius={90}
          innerRadius={60}
          colors={this.colors}
          figure={writeQuantity(trackedItemsCount)}
          label={trackedItemsCount === 1 ? texts.inventory_management_tracked_one : texts.inventory_management_tracked}
          size={36}
        />
        {this.renderLegend(slices)}
      </View>
    );
  }

  private renderMovementChart(today: Figures['today']) {
    const { positive, primaryAccent, aux03, launcherViolet, launcherGold, launcherTeal, launcherSlate } = this.colors;
    // Colours by movement type. A type without an entry, such as an adjustment, falls back to
    // `launcherSlate` below.
    const marks: Record<string, string> = {
      [InventoryType.SALE]: positive,
      [InventoryType.PURCHASE]: primaryAccent,
      [InventoryType.DAMAGE_LOSS]: aux03,
      [InventoryType.TRANSFER]: launcherViolet,
      [InventoryType.OPENING_BALANCE]: launcherGold,
      [InventoryType.RETURN]: launcherTeal,
    };
    // Missing insights give an empty list and so no slices. Amounts and counts pass through
    // `toAmount` before they are summed or drawn, and a type without a caption shows its own name,
    // capitalized.
    const slices = (today?.typeCounts ?? []).map(({ type, count, amount }) => {
      const name = getInventoryTypeAttributes(type).text || formatNameCapitalization(type);
      const text = `${name}: ${writeQuantity(toAmount(amount))}`;
      return { value: toAmount(amount), count: toAmount(count), color: marks[type] ?? launcherSlate, name, text };
    });
    const moved = sumOf(slices, ({ value }) => value);
    const [most] = slices;
    // The share is that of the first entry in the order received; nothing is sorted here. With
    // amounts 30 and 10, `moved` is 40 and the share is round(100 * 30 / 40) = 75. The check on
    // `moved` keeps a total of zero out of the division.
    const share = most && moved ? formatPercent(Math.round((100 * most.value) / moved)) : '';
    // A total above zero means there is at least one slice, so `most.name` can be read inside that
    // branch.
    return (
      <Section title={texts.inventory_moved} bare>
        {moved > 0 ? (
          <View style={this.styles.card}>
            <View style={this.styles.moved}>
              <Text style={this.styles.figure}>{writeQuantity(moved)}</Text>
              <View>
                <Text style={this.styles.quiet}>{texts.inventory_moved_units}</Text>
                <Text style={this.styles.quiet}>
                  {`${sumOf(slices, ({ count }) => count)} ${texts.inventory_documents.toLowerCase()}`}
                </Text>
              </View>
            </View>
            <Ring
              slices={slices.filter(({ value }) => value)}
              radius={70}
              innerRadius={48}
              colors={this.colors}
              figure={share}
              label={most.name}
            />
            {this.renderLegend(slices)}
          </View>
        ) : (
          <EmptySectionComponent icon="swap-vertical" title={texts.inventory_moved_nothing} style={this.theme.mh24} />
        )}
      </Section>
    );
  }

  private renderKpi({ itemsAtOrBelowMinCount, totalUnitsOnHand }: InventoryStats, today: Figures['today']) {
    // Zero stands in for missing insights, but the tile is then left out, so that zero is not
    // shown. A net of 5 gets a plus sign and the rising icon, a net of 0 the rising icon without a
    // sign, and a net below zero the falling icon.
    const net = today?.netUnits ?? 0;
    const figures = [
      { label: texts.inventory_below_min, value: writeQuantity(itemsAtOrBelowMinCount), icon: 'cart-arrow-down' },
      {
        label: texts.inventory_units,
        value: writeQuantity(Math.round(totalUnitsOnHand)),
        icon: 'package-variant-closed',
        onPress: this.openStock,
      },
      ...(today
        ? [
            {
              label: texts.inventory_change,
              value: `${net > 0 ? '+' : ''}${writeQuantity(net)}`,
              icon: net < 0 ? 'trending-down' : 'trending-up',
              onPress: this.openDocuments,
            },
          ]
        : []),
    ];
    return (
      <View style={this.styles.tiles}>
        <FigureTiles figures={figures} />
      </View>
    );
  }

  sections({ stats, today }: Figures) {
    const { topLowStockItems } = stats;
    const tiles = this.renderKpi(stats, today);
    // An item without an id falls back to its place as the key. Places count from 0, so the first
    // row gets `zebra`, the second does not, and so on.
    const rows = topLowStockItems.map((item, place) => (
      <ShortItemRow
        key={item.id ?? place}
        item={item}
        horizontal={this.wide}
        zebra={place % 2 === 0}
        onPress={this.openItem}
      />
    ));
    // The tiles are built once and placed by width: above the items to buy when wide, below them
    // otherwise. An empty list has two meanings: if items are tracked there is nothing to buy, and
    // if none are there is no stock yet, so icon and title differ.
    return [
      { side: true, body: this.renderChart(stats) },
      {
        body: (
          <>
            {this.wide && tiles}
            <Section title={texts.inventory_buy} bare={this.wide || !rows.length}>
              {rows.length ? (
                rows
              ) : (
                <EmptySectionComponent
                  icon={stats.trackedItemsCount ? 'check-circle-outline' : 'package-variant-closed'}
                  title={stats.trackedItemsCount ? texts.inventory_buy_nothing : texts.inventory_stock_empty}
                  style={this.theme.mh24}
                />
              )}
            </Section>
            {!this.wide && tiles}
          </>
        ),
      },
      { side: true, body: this.renderMovementChart(today) },
    ];
  }
}

export default withAppearance(InventoryManagementView, styles);
