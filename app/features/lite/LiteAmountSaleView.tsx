/*
 * Lets the seller key in an amount, name it and pick a tax, then hands the result over as an order
 * line. The state holds the whole entry: the keypad, text field and chips write to it, and
 * `addLine` reads it once at the end. Taxes arrive after mounting, so the screen first stands with
 * no listed tax and the zero rate chosen. The finished line leaves through an event, not through a
 * direct change to the sale, and the screen then goes back.
 */
import { ScrollView, Text, View } from 'react-native';
import { TaxSettingManager } from '@/features/draft/caches/TaxSettingManager';
import { fromMinor } from '@/features/draft/liteCart';
import { EventManager, EventType } from '@/foundation/EventManager';
import { formatPercent } from '@/foundation/format/money';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { textsOf } from '@/foundation/texts/Localization';
import { lite } from '@/foundation/texts/lites/lite';
import { liteTill } from '@/foundation/texts/lites/liteTill';
import { newUuid } from '@/foundation/uuid';
import { toAmount } from '@/models/amounts';
import { ItemType } from '@/models/catalog/Item';
import { OrderProduct } from '@/models/orders/OrderProduct';
import type { TaxSetting } from '@/models/prices/TaxSetting';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { LitePalette } from '@/ui/base/LitePalette';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import { Touchable } from '@/ui/controls/Touchable';
import BottomSheetSafeAreaMarginComponent from '@/ui/sheets/BottomSheetSafeAreaMarginComponent';
import { LiteKeypad } from './LiteKeypad';
import { LitePayButton } from './LitePayButton';
import { LitePayHeader } from './LitePayHeader';
import { litePage } from './litePage';
import { readSale } from './liteSale';
import { deleteDigit, formatMinor, typeDigit } from './minor';
import { taxesForItems } from './taxesForItems';

const texts = textsOf(lite, liteTill);

/** Untaxed, where the shop has no such rate of its own. */
const ZERO = 'zero';

interface State {
  /**
   * Kept in minor units while digits are typed; `fromMinor` turns it into a price only when the
   * line is built.
   */
  amountMinor: number;
  concept: string;
  taxes: TaxSetting[];
  /**
   * Either the id of an entry in `taxes`, or `ZERO` for the extra chip, which has no tax setting
   * behind it.
   */
  selectedTaxId: number | typeof ZERO;
}

/**
 * Takes no palette, since the colors come from `LitePalette`. `as const` keeps values such as
 * 'center' from widening to plain strings, which the style types would refuse.
 */
const styles = () => ({
  page: litePage,
  content: { flex: 1, gap: 10, paddingHorizontal: 16, paddingBottom: 12 },
  title: { fontFamily: LitePalette.fontBold, fontSize: 16, textAlign: 'center', color: LitePalette.muted } as const,
  amount: { fontFamily: LitePalette.fontBlack, fontSize: 36, textAlign: 'center', color: LitePalette.ink } as const,
  taxes: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 } as const,
  label: { fontFamily: LitePalette.fontMedium, fontSize: 15, color: LitePalette.muted },
  chip: {
    minWidth: 56,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderRadius: 20,
    backgroundColor: LitePalette.secondary,
  } as const,
  chip_chosen: { backgroundColor: LitePalette.brand },
  chip_text: { fontFamily: LitePalette.fontBold, fontSize: 15, color: LitePalette.brand },
  chip_chosen_text: { color: '#ffffff' },
});

const hasRate = ({ rate }: TaxSetting) => toAmount(rate) > 0;

/** Sells what is not in the catalog: an amount, what it is for, and its tax. */
class LiteAmountSaleView extends ScreenComponent<ScreenProps, State> {
  override state: State = { amountMinor: 0, concept: '', taxes: [], selectedTaxId: ZERO };

  override componentDidMount() {
    this.loadTaxes();
  }

  /** A florist has another rate than most: what was charged last is chosen first, else the shop's usual tax. */
  private loadTaxes = () =>
    this.load(
      'LiteAmountSaleView/loadTaxes',
      async () => {
        // Has to finish first: the last step reads the taxes through `taxesForItems`, which is
        // called without waiting for anything.
        await TaxSettingManager.getInstance().ensureTaxSettingsLoaded();
        return DatabaseManager.getInstance().getPreference(ApplicationPreference.LITE_AMOUNT_TAX);
      },
      last => {
        const taxes = taxesForItems();
        // The preference was saved as text, so ids are compared as text: 12 matches '12'. A
        // remembered tax that is no longer listed matches nothing, and the choice passes to the
        // default one, then to the first.
        const usual =
          taxes.find(({ id }) => String(id) === last) ?? taxes.find(tax => tax.default === true) ?? taxes[0];
        // List and choice are set together, so no render shows the new taxes with a choice made
        // for the old ones. An empty list keeps `ZERO`.
        this.setState({ taxes, selectedTaxId: usual?.id ?? ZERO });
      },
    );

  private canAdd = () => this.state.amountMinor > 0;

  private addLine = () => {
    const { amountMinor, concept, taxes, selectedTaxId } = this.state;
    // Stops an amount of 0 before the tax is remembered or an event goes out, whatever the
    // button's own state.
    if (!this.canAdd()) return;
    const price = fromMinor(amountMinor);
    // Finds nothing for `ZERO`, which is why `tax` is optional from here on and no preference is
    // written for it.
    const tax = taxes.find(({ id }) => id === selectedTaxId);
    if (tax) DatabaseManager.getInstance().setPreference(ApplicationPreference.LITE_AMOUNT_TAX, String(tax.id));
    // With no catalog item behind it, the line carries its own name, price and tax rate. The whole
    // amount sits in `price` at quantity 1, and the same value goes into `customPrice`. The rate
    // stays a fraction here, unlike on the chips. A concept of blanks alone is trimmed to nothing
    // and gets the usual name. Each added line has a fresh `orderReference`, so two with equal
    // amounts can be told apart.
    const line = new OrderProduct().copyWith({
      type: ItemType.PRODUCT,
      itemId: null,
      customPricing: true,
      customPrice: price,
      quantity: 1,
      price,
      taxRate: toAmount(tax?.rate),
      name: concept.trim() || texts.lite_amount_usual,
      currency: ApplicationManager.getInstance().getCurrency(),
      orderReference: newUuid(),
    });
    // The round trip through JSON makes a plain, separate copy: listeners get data without the
    // methods of `OrderProduct`, and fields that are undefined are dropped.
    EventManager.getInstance().dispatchEvent(EventType.LITE_CUSTOM_LINE, JSON.parse(JSON.stringify(line)));
    this.props.navigation.goBack();
  };

  /**
   * The id doubles as the React key; `ZERO` is text and can't collide with the number of a listed
   * tax. The test id is shared by all chips of listed taxes, so it doesn't single one out.
   */
  private renderChip(title: string, id: State['selectedTaxId'], testID: string) {
    const isChosen = this.state.selectedTaxId === id;
    return (
      <Touchable
        key={id}
        style={[this.styles.chip, isChosen && this.styles.chip_chosen]}
        role="radio"
        aria-checked={isChosen}
        onPress={() => this.setState({ selectedTaxId: id })}
        testID={testID}
      >
        <Text style={[this.styles.chip_text, isChosen && this.styles.chip_chosen_text]}>{title}</Text>
      </Touchable>
    );
  }

  override render() {
    const { amountMinor, concept, taxes } = this.state;
    // Read anew on each render and not kept in state, so a change of customer shows only once
    // something else renders the screen.
    const customer = readSale().requestCustomer;
    // Each key sets a complete new amount, worked out from the one shown in this render; the
    // parameter hides the outer `amountMinor` on purpose of setting it.
    const type = (amountMinor: number) => this.setState({ amountMinor });
    // Rates are fractions, so 0.16 is shown as 16 percent. The extra zero chip appears only while
    // every listed rate is above 0, so a shop with a zero rate of its own doesn't see two. `every`
    // is also true for an empty list, so before the taxes arrive the zero chip stands alone,
    // already chosen.
    return this.frame(
      null,
      <View style={this.styles.page}>
        <LitePayHeader onPressBack={() => this.props.navigation.goBack()} backTestID="lite-amount-sale-control-4" />
        <ScrollView
          contentContainerStyle={{ flexGrow: 1 }}
          keyboardShouldPersistTaps="handled"
          style={this.theme.flex_1}
        >
          <View style={this.styles.content}>
            <View>
              <Text style={this.styles.title} accessibilityRole="header">
                {customer && !customer.default
                  ? `${texts.lite_amount_title} · ${customer.getFullName()}`
                  : texts.lite_amount_title}
              </Text>
              <Text style={this.styles.amount} testID="lite-amount-sale-amount">
                {formatMinor(amountMinor)}
              </Text>
            </View>
            <TextInputComponent
              value={concept}
              onChangeText={text => this.setState({ concept: text })}
              placeholder={texts.lite_amount_concept}
              maxLength={100}
              testID="lite-amount-sale-input"
            />
            <View style={this.styles.taxes} role="radiogroup" aria-label={texts.lite_amount_tax_inline}>
              <Text style={this.styles.label}>{texts.lite_amount_tax_inline}</Text>
              {taxes.map(({ id, rate }) =>
                this.renderChip(formatPercent(toAmount(rate) * 100), id!, 'lite-amount-sale-control-2'),
              )}
              {taxes.every(hasRate) && this.renderChip(formatPercent(0), ZERO, 'lite-amount-sale-control-3')}
            </View>
            <LiteKeypad
              variant="cash"
              onDigit={digit => type(typeDigit(amountMinor, digit))}
              onClear={() => type(0)}
              onDelete={() => type(deleteDigit(amountMinor))}
            />
            <LitePayButton
              title={texts.lite_amount_add.toUpperCase()}
              disabled={!this.canAdd()}
              onPress={this.addLine}
            />
          </View>
        </ScrollView>
        <BottomSheetSafeAreaMarginComponent type="bottom" />
      </View>,
    );
  }
}

export default withAppearance(LiteAmountSaleView, styles);
