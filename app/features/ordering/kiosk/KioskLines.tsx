/*
 * Lists what was ordered, with picture, name, choices, amount and, if allowed, tools to edit or
 * delete. Services and products are first brought into one common `Line` shape, so that a single
 * method can draw both. The original product or service travels along in the line and is what the
 * callbacks receive.
 */
import { Text, View } from 'react-native';
import ItemPicture from '@/features/catalog/ItemPicture';
import { lineTotal } from '@/features/draft/lineTotal';
import { formatAmount } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import { texts } from '@/foundation/texts/Localization';
import { sumOf } from '@/models/amounts';
import { ItemType } from '@/models/catalog/Item';
import type { Order } from '@/models/orders/Order';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import type { Service } from '@/models/orders/Service';
import type { ServiceItem } from '@/models/orders/ServiceItem';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import IconButton from '@/ui/controls/IconButton';

interface KioskLinesProps {
  order: Order;
  /** Without them, the lines are only read. */
  onEdit?: (product: OrderProduct | null, service: Service | null) => void;
  onDelete?: (product: OrderProduct | null, service: Service | null) => void;
}

/**
 * One of `product` and `service` is set and the other null; this tells the receiver of a callback
 * which kind was pressed.
 */
interface Line {
  key: string;
  /**
   * A product is its own single part, while a service brings all its items and can be empty.
   */
  parts: readonly (OrderProduct | ServiceItem)[];
  quantity: number;
  product: OrderProduct | null;
  service: Service | null;
}

const styles = (colors: Palette) => ({
  line: { flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24, paddingVertical: 8 },
  picture: { width: 80, height: 80 },
  quantity: {
    position: 'absolute',
    top: -4,
    right: -8,
    minWidth: 28,
    height: 28,
    paddingHorizontal: 6,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primaryText,
    borderRadius: 14,
  },
  quantity_text: { fontFamily: FontFamily.black, fontSize: 16, color: colors.secondaryContent },
  name_text: { fontFamily: FontFamily.bold, fontSize: 20, color: colors.primaryText },
  choices_text: { marginTop: 4, fontFamily: FontFamily.regular, fontSize: 16, color: colors.secondaryText },
  end: { alignItems: 'flex-end', gap: 4 },
  amount_text: { fontFamily: FontFamily.bold, fontSize: 20, color: colors.primaryText },
  tools: { flexDirection: 'row', gap: 8 },
  tool: { width: 44, height: 44, backgroundColor: colors.primaryContent, borderRadius: 22 },
});

/** What was ordered, known by its pictures. */
class KioskLines extends BaseComponent<KioskLinesProps> {
  /**
   * Services come before products, and a missing list counts as empty. The reference is preferred
   * as key, with the id as the fallback. A service has the quantity 1 and so never wears a badge;
   * a product without a quantity counts as 1 as well.
   */
  private getLines(): Line[] {
    const { products, services } = this.props.order;
    return [
      ...(services ?? []).map(service => ({
        key: service.reference ?? String(service.id),
        parts: service.serviceItems ?? [],
        quantity: 1,
        product: null,
        service,
      })),
      ...(products ?? []).map(product => ({
        key: product.orderReference ?? String(product.id),
        parts: [product],
        quantity: Number(product.quantity ?? 1),
        product,
        service: null,
      })),
    ];
  }

  private renderTool = (icon: string, label: string, onPress: () => void, testID: string) => (
    <IconButton icon={icon} size={22} label={label} onPress={onPress} style={this.styles.tool} testID={testID} />
  );

  /**
   * The name goes into both labels, because otherwise the buttons of all lines would sound the
   * same to a screen reader.
   */
  private renderTools({ product, service }: Line, name: string) {
    const { onEdit, onDelete } = this.props;
    // What a membership asks for is no choice of this order.
    const isFixed = product?.type === ItemType.RENEWAL;
    // Both callbacks or neither: a line that could be deleted but not edited is not provided for.
    if (!onEdit || !onDelete || isFixed) return null;
    return (
      <View style={this.styles.tools}>
        {this.renderTool(
          'pencil-outline',
          `${texts.word_edit}: ${name}`,
          () => onEdit(product, service),
          'kiosk-cart-edit',
        )}
        {this.renderTool(
          'trash-can-outline',
          `${texts.word_remove}: ${name}`,
          () => onDelete(product, service),
          'kiosk-cart-delete',
        )}
      </View>
    );
  }

  private renderLine = (line: Line) => {
    const { order } = this.props;
    const { key, parts, quantity } = line;
    // A service with the items Wash and Wax becomes "Wash, Wax".
    const name = parts.map(part => part.getName()).join(', ');
    // Modifiers of all parts come first, then the note, which is read from the first part alone.
    // Empty entries are dropped before joining, so "Large", nothing and "No ice" give "Large · No
    // ice" without a stray dot between.
    const choices = [...parts.map(part => part.getModifiersText()), parts[0]?.notes?.trim()]
      .filter(Boolean)
      .join(' · ');
    // The amount is the sum of `lineTotal` over the parts, so a service shows one price for all
    // its items. The picture is that of the first part, and a service without items has none. The
    // badge is left out at a quantity of 1.
    return (
      <View key={key} style={this.styles.line} testID="kiosk-cart-line">
        <View>
          {parts[0] && <ItemPicture item={parts[0].toDisplayItem()} style={this.styles.picture} />}
          {quantity !== 1 && (
            <View style={this.styles.quantity}>
              <Text style={this.styles.quantity_text}>{quantity}</Text>
            </View>
          )}
        </View>
        <View style={this.theme.flex}>
          <Text style={this.styles.name_text}>{name}</Text>
          {!!choices && <Text style={this.styles.choices_text}>{choices}</Text>}
        </View>
        <View style={this.styles.end}>
          <Text style={this.styles.amount_text}>{formatAmount(order.currency, sumOf(parts, lineTotal))}</Text>
          {this.renderTools(line, name)}
        </View>
      </View>
    );
  };

  /**
   * Returns a bare array without a frame of its own, so the keys set in `renderLine` are needed
   * and the surrounding panel is up to the caller.
   */
  override render() {
    return this.getLines().map(this.renderLine);
  }
}

export default withAppearance(KioskLines, styles);
