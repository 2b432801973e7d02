/*
 * Shows an item's stock in one line, with a further line for each warehouse given, and tells the
 * list how tall and heavy that block is before it is drawn. Once mounted, the lines watch the
 * ledger, ask it for their item and draw again only if one of their own quantities has changed.
 * Presses and steps go to the callbacks; a correction made there comes back through the ledger.
 * The row object itself merely holds properties until the list wants the component.
 */
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { texts } from '@/foundation/texts/Localization';
import type { Warehouse } from '@/models/inventory/Warehouse';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import { warningColor } from '@/ui/base/theme';
import StepButton from '@/ui/controls/StepButton';
import { Touchable } from '@/ui/controls/Touchable';
import type { Row } from '@/ui/lists/RowComponent';
import type { Spot, StockLedger } from './StockLedger';
import type { StockItem } from './stockItems';
import { writeStock } from './stockQuantity';

interface StockRowProps {
  stock: StockItem;
  ledger: StockLedger;
  /**
   * Narrows the total only. The lines of the warehouses each count their whole warehouse, whatever
   * is chosen here.
   */
  spot: Spot;
  /** A line for each of these below the total. */
  warehouses: readonly Warehouse[];
  onPress: (stock: StockItem, warehouse: Warehouse | null) => void;
  /** One more or less in one press, where there is room for the buttons. */
  onStep?: (stock: StockItem, warehouse: Warehouse | null, step: 1 | -1) => void;
}

/**
 * The styles and getSize both use this height, and they must agree, or the list would reserve a
 * different space from what is drawn.
 */
const HEADER_ROW_HEIGHT = 60;
/** With buttons there is more to hit. */
const warehouseRowHeight = ({ onStep }: StockRowProps) => (onStep ? 56 : 44);

const styles = (colors: Palette) => ({
  line: { height: HEADER_ROW_HEIGHT, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 24 },
  press: { flex: 1, height: '100%', flexDirection: 'row', alignItems: 'center', gap: 12 },
  name: { flex: 1, fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  warehouse: { flex: 1, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  total: { fontFamily: FontFamily.bold, fontSize: 18, color: colors.primaryText },
  amount: { fontFamily: FontFamily.medium, fontSize: 16, color: colors.primaryText },
});

/** An item with what there is of it. It follows the ledger, so that a correction draws its own row alone. */
class StockLines extends ManagedComponent<StockRowProps, { shown: string }> {
  /**
   * What the row shows, as one string, which makes it cheap to compare. The quantities themselves
   * are read from the ledger again when drawing.
   */
  override state = { shown: this.read() };

  private quantityIn(warehouse: Warehouse | null) {
    const { stock, ledger, spot } = this.props;
    // A null shelf stands for all of them, including what lies on none.
    return ledger.quantityOf(stock.id, warehouse ? { warehouseId: warehouse.id, binId: null } : spot);
  }
  private read() {
    const { ledger, stock } = this.props;
    // An unknown item gives an empty string and a known one at least "0", so the row is drawn
    // again when its stock arrives, even if there is none. A total of 5 with 3 and 2 in two
    // warehouses reads "5,3,2".
    if (!ledger.knows(stock.id)) return '';
    return [null, ...this.props.warehouses].map(warehouse => this.quantityIn(warehouse)).join();
  }

  override componentDidMount() {
    const { ledger, stock } = this.props;
    const look = () => {
      // Asked at every change, not just the first time: after the ledger is renewed the item has
      // to be requested again. While a request is noted there, asking once more does nothing.
      ledger.want(stock.id);
      this.setState({ shown: this.read() });
    };
    this.releases.add(ledger.watch(look));
    // The ledger calls only on changes, so the first request has to be made here.
    look();
  }
  /**
   * A change to another item leaves the string as it was and this row undrawn. Properties are
   * compared as a whole, so a new object from the parent always draws.
   */
  override shouldComponentUpdate(props: StockRowProps, state: { shown: string }) {
    return props !== this.props || state.shown !== this.state.shown;
  }

  /**
   * Null stands for the item's own line with the total. The step buttons appear on it only if no
   * warehouses are listed; otherwise a step there would not say which warehouse it is meant for.
   * Until the stock is known, a line can be neither pressed nor stepped.
   */
  renderLine(warehouse: Warehouse | null) {
    const { stock, ledger, warehouses, onPress, onStep } = this.props;
    const { name, id } = stock.item;
    const isKnown = ledger.knows(stock.id);
    const quantity = this.quantityIn(warehouse);
    const text = isKnown ? writeStock(quantity, stock.item) : '…';
    const label = warehouse ? `${name} / ${warehouse.name}` : (name ?? '');
    const content = (
      <>
        <Text style={warehouse ? this.styles.warehouse : this.styles.name} numberOfLines={1}>
          {warehouse ? warehouse.name : name}
        </Text>
        <Text
          style={[
            warehouse ? this.styles.amount : this.styles.total,
            quantity < 0 && { color: warningColor(this.colors) },
          ]}
        >
          {text}
        </Text>
      </>
    );
    const testID = `inventory-stock-manager-item-${warehouse ? `${name}-${warehouse.name}` : name}`;
    return (
      <View
        key={warehouse?.id ?? id}
        style={[this.styles.line, warehouse && { height: warehouseRowHeight(this.props) }]}
      >
        {isKnown ? (
          <Touchable
            style={this.styles.press}
            onPress={() => onPress(stock, warehouse)}
            accessibilityLabel={`${label}: ${text}`}
            testID={testID}
          >
            {content}
          </Touchable>
        ) : (
          <View style={this.styles.press}>{content}</View>
        )}
        {onStep &&
          isKnown &&
          (warehouse || !warehouses.length) &&
          ([-1, 1] as const).map(step => (
            <StepButton
              key={step}
              step={step}
              label={`${step > 0 ? texts.word_more : texts.word_less}: ${label}`}
              onPress={() => onStep(stock, warehouse, step)}
              testID={`${testID}-${step > 0 ? 'more' : 'less'}`}
            />
          ))}
      </View>
    );
  }

  override render() {
    return (
      <>
        {this.renderLine(null)}
        {this.props.warehouses.map(warehouse => this.renderLine(warehouse))}
      </>
    );
  }
}

const Lines = withAppearance(StockLines, styles);

/** Of thousands only those near the window are drawn, so this is no more than their properties. */
export class StockRow implements Row {
  constructor(private readonly props: StockRowProps) {}

  getSize() {
    // Two warehouses with buttons make 60 + 2 × 56 = 172, without buttons 60 + 2 × 44 = 148.
    return HEADER_ROW_HEIGHT + warehouseRowHeight(this.props) * this.props.warehouses.length;
  }
  /** A line for the item, and for each warehouse one with its buttons. */
  getWeight() {
    const { warehouses, onStep } = this.props;
    // Buttons make a warehouse line count double: two warehouses weigh 5 with them and 3 without.
    return 1 + warehouses.length * (onStep ? 2 : 1);
  }
  getKey() {
    return `stock ${this.props.stock.id}`;
  }
  renderComponent() {
    return <Lines {...this.props} />;
  }
}
