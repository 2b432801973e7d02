/*
 * Collects a price for every item that was picked. The state holds only what somebody has typed;
 * `pricesOf` works out the whole list from that, once for drawing and once more for continuing, so
 * both follow the same rule. The leading item has its field at the top, the others have theirs in
 * the list, and all of them report to one handler. The next screen opens only when each price is
 * above zero.
 */
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { template } from '@/foundation/texts/template';
import type { TemplateItem } from '@/models/catalog/TemplateItem';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import { theme } from '@/ui/base/theme';
import ActionBar from '@/ui/controls/ActionBar';
import AmountField from '@/ui/controls/AmountField';
import { RowList } from '@/ui/lists/RowList';
import KeyboardAvoidingViewWrapper from '@/ui/parts/KeyboardAvoidingViewWrapper';
import { leadingItem, pricesOf, type WizardParams } from './priceList';
import WizardItemPriceComponent from './WizardItemPriceComponent';

const texts = textsOf(template);

interface State {
  /** By item; null where somebody has emptied the field. */
  typed: Map<number | null, number | null>;
}

const styles = (colors: Palette) => ({
  question: {
    ...theme(colors).tablet_center,
    gap: 12,
    paddingHorizontal: 24,
    paddingVertical: 16,
  },
  ground: { backgroundColor: colors.secondaryContent, borderBottomWidth: 1, borderBottomColor: colors.borderContent },
  title: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
});

/** One price is asked; all others follow from it, and each can be changed. */
class WizardItemServicePriceView extends ScreenComponent<ScreenProps<WizardParams>, State> {
  /**
   * Prices that were worked out are not stored, so they cannot go stale when the leading price
   * changes.
   */
  override state: State = { typed: new Map() };
  /**
   * Read from the route once, so the items stay the same objects as long as the screen lives. It
   * has to come before `leading`, which is picked from it.
   */
  private items = this.props.route.params!.itemsSerialized.map(one => one.deserialize());
  /**
   * An item knows only the id of its category, so the colors are looked up by that id.
   */
  private shelfColors = new Map(
    this.props.route.params!.categoriesSerialized.map(one => one.deserialize()).map(one => [one.id, one.getColor()]),
  );
  private leading = leadingItem(this.items);
  private currency = ApplicationManager.getInstance().getCurrency();

  /**
   * Works on a copy, so the map of the earlier state stays as it was, and starts from the latest
   * state, so that two quick changes both count. An emptied field is stored as null and not
   * deleted, which keeps it apart from one that was never touched.
   */
  handleOnChange = ({ id }: TemplateItem, price: number | null) =>
    this.setState(({ typed }) => ({ typed: new Map(typed).set(id, price) }));

  handleOnPressContinue = () => {
    const { language, categoriesSerialized } = this.props.route.params!;
    const prices = pricesOf(this.items, this.state.typed, this.currency);
    // Put this way round, the test catches a price that is missing, null, zero or negative alike:
    // null becomes 0 and is not above 0, while 4.5 passes. Only the first such item is found, so
    // the dialog names one at a time.
    const missing = this.items.find(({ id }) => !((prices.get(id) ?? 0) > 0));
    if (missing) {
      const name = missing.getName(language);
      this.dialogComponent.current?.present({ title: fillText(texts.template_price_missing, { name }) });
      return;
    }
    // The prices travel inside copies of the items. Those held here stay as they came, so coming
    // back and changing a price starts from the same ground.
    navigate(this.props.navigation, Screens.WIZARD_ITEM_CONFIGURATIONS, {
      language,
      categoriesSerialized,
      itemsSerialized: this.items.map(item => item.copyWith({ price: prices.get(item.id) ?? null }).getSerialized()),
    });
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderPriceInput() {
    // The field shows what was typed for the leading item and nothing worked out, so it is empty
    // with its placeholder at first.
    const { language } = this.props.route.params!;
    return (
      <View style={this.styles.ground}>
        <View style={this.styles.question}>
          <Text style={this.styles.title} accessibilityRole="header">
            {fillText(texts.template_price_base, { name: this.leading.getName(language) })}
          </Text>
          <AmountField
            value={this.state.typed.get(this.leading.id) ?? null}
            onChange={price => this.handleOnChange(this.leading, price)}
            placeholder={texts.template_price}
            autoFocus
            testID="wizard-item-prices-base"
          />
          <Text style={this.styles.text}>{texts.template_price_text}</Text>
        </View>
      </View>
    );
  }

  private rows() {
    const { language } = this.props.route.params!;
    // Worked out anew with each render, so a change of one price reaches the rows that depend on
    // it at once.
    const prices = pricesOf(this.items, this.state.typed, this.currency);
    // The leading item is left out because its field stands above the list. It is told apart by
    // object and not by id, so `leadingItem` has to return one of `items` itself and not a copy.
    return this.items
      .filter(item => item !== this.leading)
      .map(
        item =>
          new WizardItemPriceComponent({
            item,
            language,
            color: this.shelfColors.get(item.templateItemCategoryId),
            price: prices.get(item.id) ?? null,
            onChange: this.handleOnChange,
          }),
      );
  }

  override render() {
    return this.frame(
      {
        title: texts.template_price_title,
        back: true,
        testIDPrefix: 'wizard-item-prices-control-2',
        backTestID: 'wizard-item-prices-back',
      },
      <KeyboardAvoidingViewWrapper style={this.theme.flex_1}>
        {this.renderPriceInput()}
        <RowList rows={this.rows()} contentStyle={this.theme.pb24} testID="wizard-item-prices-list" />
        <ActionBar
          main={{
            title: texts.word_continue,
            onPress: this.handleOnPressContinue,
            testID: 'wizard-item-prices-continue',
          }}
        />
      </KeyboardAvoidingViewWrapper>,
    );
  }
}

export default withAppearance(WizardItemServicePriceView, styles);
