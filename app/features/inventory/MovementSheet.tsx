/*
 * Lets somebody edit one line of an inventory document and, for a transfer, the line of the place
 * it goes to. Opening copies the question into state and starts loading the item's lots; the
 * fields then write back into that state through change, changeInto or the entry. The typed amount
 * stays apart from the line until finish joins the two and answers with both lines. An answer
 * passes through accepts, which turns down a transfer that would end where it began and shows a
 * warning instead.
 */
import { ScrollView, Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { InventoryApi } from '@/api/inventory';
import { getInventoryMovementAttributes } from '@/foundation/captions/inventoryAttributes';
import { error } from '@/foundation/logs/errors';
import { session } from '@/foundation/session';
import { inventoryRecords } from '@/foundation/texts/inventories/inventoryRecords';
import { textsOf } from '@/foundation/texts/Localization';
import {
  getFixedMovementTypeForInventoryType,
  type InventoryType,
  isOpeningBalanceInventoryType,
} from '@/models/inventory/Inventory';
import type { InventoryLot } from '@/models/inventory/InventoryLot';
import { type InventoryMovement, InventoryMovementType } from '@/models/inventory/InventoryMovement';
import type { Warehouse } from '@/models/inventory/Warehouse';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { warningColor } from '@/ui/base/theme';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import InventoryMovementChipSelector from '@/ui/controls/InventoryMovementChipSelector';
import SimpleHeaderComponent from '@/ui/headers/SimpleHeaderComponent';
import { PlaceFields, QuantityFields } from './MovementFields';
import { type Entry, entryOf, staysWhereItIs, withEntry } from './movements';

const texts = textsOf(inventoryRecords);

interface Question {
  /**
   * Decides whether the amount is a count, and whether a direction can be chosen at all.
   */
  type: InventoryType;
  line: InventoryMovement;
  /** Where a transfer goes. */
  into: InventoryMovement | null;
  warehouses: readonly Warehouse[];
}
/** The line, and of a transfer also where it goes. */
type Answer = [line: InventoryMovement, into: InventoryMovement | null];

interface State {
  line: InventoryMovement | null;
  into: InventoryMovement | null;
  /**
   * What has been typed so far. It reaches the line only in finish, so until then the line keeps
   * the quantity it was opened with.
   */
  entry: Entry;
  lots: readonly InventoryLot[];
  /**
   * Set by accepts when a transfer leads nowhere. Opening the sheet or changing either line takes
   * the warning away again.
   */
  staysHere: boolean;
}

/** How much of one item a document moves, from where and to where. */
class MovementSheet extends AnswerSheet<{ testID: string }, Question, Answer, State> {
  override state: State = { line: null, into: null, entry: { amount: null, unit: 'each' }, lots: [], staysHere: false };

  /**
   * Worked out from the type each time the sheet opens, because finish gets no question to read it
   * from. The entry has to be read and written back with the same value.
   */
  private isCount = false;

  protected override opened({ line, into, type }: Question) {
    this.isCount = isOpeningBalanceInventoryType(type);
    const entry = entryOf(line, this.isCount);
    // Everything is set anew, so that neither lots nor a warning remain from the line that was
    // edited before.
    this.setState({ line, into, entry, lots: [], staysHere: false });
    this.loadLots(line.itemId);
  }

  /** The lots of the item before may still be on their way. */
  private async loadLots(itemId: number | null) {
    // Taken before the wait. If the sheet has since moved on to another item, the check after the
    // wait drops this answer instead of offering the wrong lots.
    const isCurrent = this.turn('lots');
    const owner = session().getOwner();
    // Without an owner or an item there is nothing to ask for, and the list stays empty as opened
    // left it. A failed request ends the same way and is only logged.
    if (!owner || !itemId) return;
    try {
      const client = ConnectionManager.getInstance(InventoryApi);
      const lots = await client.retrieveLots(owner.userId, owner.businessId, itemId);
      if (isCurrent()) this.setState({ lots });
    } catch (failure) {
      error('MovementSheet/loadLots', failure);
    }
  }

  protected override look({ line }: Question) {
    return { snapPoints: ['100%' as const], label: line.item?.name ?? '', testID: this.props.testID };
  }

  /**
   * A line without a second place is not a transfer and passes. The result is stored either way,
   * so an accepted answer also clears an earlier warning.
   */
  protected override accepts([line, into]: Answer) {
    const staysHere = !!into && staysWhereItIs(line, into);
    this.setState({ staysHere });
    return !staysHere;
  }

  /** Takes what was typed, unless it is closed. */
  finish = () => {
    const { line, into, entry } = this.state;
    if (!this.isOpen || !line) return;
    const own = withEntry(line, entry, this.isCount);
    const { quantity, measure, unit, originalMeasure, originalUnit, originalQuantity, cost } = own;
    // Both ends of a transfer must tell of the same amount at the same cost, so these fields are
    // copied from the finished line onto the other one. The rest of that line, such as its place,
    // stays its own.
    const same = { quantity, measure, unit, originalMeasure, originalUnit, originalQuantity, cost };
    this.answer([own, into?.copyWith(same) ?? null]);
  };

  /**
   * Builds on the state at the time of the update, so that changes in quick succession add up. The
   * line is taken to exist, which holds because the fields that call this are drawn only once
   * there is one.
   */
  private change = (change: Partial<InventoryMovement>) =>
    this.setState(({ line }) => ({ line: line!.copyWith(change), staysHere: false }));
  private changeInto = (change: Partial<InventoryMovement>) =>
    this.setState(({ into }) => ({ into: into!.copyWith(change), staysHere: false }));

  renderDirection({ type }: Question, line: InventoryMovement) {
    // There is no direction to choose for an opening balance, for a document whose type already
    // fixes it, or for a line that belongs to a transfer.
    if (isOpeningBalanceInventoryType(type) || getFixedMovementTypeForInventoryType(type) || line.transferReference)
      return null;
    const options = Object.values(InventoryMovementType).map(value => {
      const { text, color } = getInventoryMovementAttributes(value);
      return { title: text, value, color };
    });
    return (
      <InventoryMovementChipSelector
        options={options}
        selectedValue={line.type}
        onSelect={value => this.change({ type: value })}
        testID={`${this.props.testID}-direction`}
      />
    );
  }

  protected override content(question: Question) {
    const { line, into, entry, lots, staysHere } = this.state;
    const { testID } = this.props;
    // State starts without a line, and a line may come without its item; in both cases there is
    // nothing to draw.
    if (!line?.item) return null;
    // Both ends of a transfer move the same item, so they choose from the same warehouses and
    // lots.
    const places = { warehouses: question.warehouses, lots };
    return (
      <View style={[this.theme.flex_1, this.theme.tablet_center]}>
        <ScrollView
          style={this.theme.flex_1}
          contentContainerStyle={[this.theme.ph24, this.theme.pb24, { gap: 16 }]}
          keyboardShouldPersistTaps="handled"
        >
          <SimpleHeaderComponent title={line.item.name ?? ''} />
          {this.renderDirection(question, line)}
          <QuantityFields
            item={line.item}
            entry={entry}
            cost={line.cost}
            isCount={this.isCount}
            onChange={changed => this.setState({ entry: changed })}
            onChangeCost={cost => this.change({ cost: cost ?? 0 })}
            onDone={this.finish}
            testID={testID}
          />
          {into && <SimpleHeaderComponent title={texts.inventory_from} />}
          <PlaceFields line={line} {...places} onChange={this.change} testID={testID} />
          {into && (
            <>
              <SimpleHeaderComponent title={texts.inventory_to} />
              <PlaceFields line={into} {...places} onChange={this.changeInto} testID={`${testID}-to`} />
            </>
          )}
          {staysHere && (
            <Text style={{ color: warningColor(this.colors) }} role="alert">
              {texts.inventory_transfer_same_location}
            </Text>
          )}
        </ScrollView>
        <View style={[this.theme.ph24, this.theme.pb24]}>
          <ButtonComponent title={texts.word_done} onPress={this.finish} testID={`${testID}-done`} />
        </View>
      </View>
    );
  }
}

export default withAppearance(MovementSheet);
