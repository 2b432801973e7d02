/*
 * Draws an answer as a large button, in one of two shapes picked from what the option contains.
 * `render` shows the bare title when there is nothing else to tell, and otherwise leaves the
 * inside to `renderCard`, which adds only those parts that have data. Both shapes share one
 * touchable, so press, label and test id are the same for either. The press hands the whole option
 * to the parent, which decides what follows.
 */
import { Text, View } from 'react-native';
import { isHexColor, sheerOf, underWhite } from '@/foundation/format/colors';
import { formatAmount } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import { kioskVisit } from '@/foundation/texts/kioskVisit';
import { textsOf } from '@/foundation/texts/Localization';
import type { Currency } from '@/models/places/Currency';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';
import type { FlowOption } from './flowConfig';

const texts = textsOf(kioskVisit);

interface OptionButtonProps {
  option: FlowOption;
  /** Null where the shop has named none. */
  currency: Currency | null;
  onPress: (option: FlowOption) => void;
  testID?: string;
}

/**
 * The container has no padding, so that the bar can lie flush with its edge; the plain text and
 * the body each bring their own. `overflow: 'hidden'` cuts the square bar to the rounded corners.
 * The body's left padding of 28 is the bar's 8 plus the 20 used on the other sides, so a change to
 * the bar's width belongs in both places.
 */
const styles = (colors: Palette) => ({
  container: {
    flex: 1,
    minHeight: 100,
    overflow: 'hidden',
    justifyContent: 'center',
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderPrimary,
    borderRadius: 16,
  },
  plain_text: {
    padding: 16,
    fontFamily: FontFamily.special_bold,
    fontSize: 24,
    color: colors.primaryText,
    textAlign: 'center',
  },
  bar: { position: 'absolute', top: 0, bottom: 0, left: 0, width: 8 },
  body: { padding: 20, paddingLeft: 28, gap: 12 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  icon: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center', borderRadius: 12 },
  title_text: { flex: 1, fontFamily: FontFamily.special_bold, fontSize: 22, color: colors.primaryText },
  arrow: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primaryContent,
    borderRadius: 22,
  },
  text: { fontFamily: FontFamily.regular, fontSize: 17, color: colors.secondaryText },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  chip: { paddingHorizontal: 12, paddingVertical: 6, backgroundColor: colors.primaryContent, borderRadius: 8 },
  chip_text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.primaryText },
  foot: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    padding: 16,
    borderRadius: 12,
  },
  rate_label_text: {
    fontFamily: FontFamily.regular,
    fontSize: 14,
    color: colors.textOnDark,
    textTransform: 'uppercase',
  },
  rate_text: { fontFamily: FontFamily.bold, fontSize: 22, color: colors.textOnDark },
  select_text: { fontFamily: FontFamily.special_bold, fontSize: 17, color: colors.textOnDark },
});

/** An answer that leads on: a word alone, or a card that says what it is about. */
class KioskFlowOptionButtonComponent extends BasePureComponent<OptionButtonProps> {
  /**
   * Passes the option itself and not an id, since a button may have no `itemId`, and the receiver
   * may need `nextStepId` or `actionType`. Being an arrow function in a field, it keeps `this` and
   * stays the same function between renders.
   */
  handleOnPress = () => this.props.onPress(this.props.option);

  override render() {
    const { option, testID } = this.props;
    const { title, description, features, icon, rate } = option;
    // Empty text and an empty feature list count as nothing to tell, but `rate` is compared with
    // undefined, so that a rate of 0 still makes a card. For example, `{ title: 'A', features: []
    // }` gives the bare word, and `{ title: 'A', rate: 0 }` gives a card with a foot. A `color` or
    // `rateLabel` alone doesn't lead to a card.
    return (
      <Touchable style={this.styles.container} accessibilityLabel={title} onPress={this.handleOnPress} testID={testID}>
        {description || features?.length || icon || rate !== undefined ? (
          this.renderCard(option)
        ) : (
          <Text style={this.styles.plain_text}>{title}</Text>
        )}
      </Touchable>
    );
  }

  /**
   * The defaults step in for undefined alone. An option that became a card through its description
   * or rate thus still gets a star as its icon, and `features.length` can be read without a check.
   */
  private renderCard({ title, description, features = [], icon = 'star-outline', color, rate, rateLabel }: FlowOption) {
    // The stored color is free text, and `sheerOf` and `underWhite` compute with it, so it is used
    // only when `isHexColor` accepts it. Otherwise the palette's accent colors the bar, the icon
    // and the foot alike.
    const accent = isHexColor(color) ? color! : this.colors.primaryAccent;
    return (
      <>
        <View style={[this.styles.bar, { backgroundColor: accent }]} />
        <View style={this.styles.body}>
          <View style={this.styles.head}>
            <View style={[this.styles.icon, { backgroundColor: sheerOf(accent, 0.16) }]}>
              <Icon name={icon} size={28} color={accent} />
            </View>
            <Text style={this.styles.title_text}>{title}</Text>
            <View style={this.styles.arrow}>
              <Icon name="arrow-right" color={this.colors.primaryText} />
            </View>
          </View>
          {!!description && <Text style={this.styles.text}>{description}</Text>}
          {features.length > 0 && (
            <View style={this.styles.chips}>
              {features.map(feature => (
                <View key={feature} style={this.styles.chip}>
                  <Text style={this.styles.chip_text}>{feature}</Text>
                </View>
              ))}
            </View>
          )}
          {rate !== undefined && (
            <View style={[this.styles.foot, { backgroundColor: underWhite(accent) }]}>
              <View>
                {!!rateLabel && <Text style={this.styles.rate_label_text}>{rateLabel}</Text>}
                <Text style={this.styles.rate_text}>{formatAmount(this.props.currency, rate)}</Text>
              </View>
              <Text style={this.styles.select_text}>{texts.kiosk_choose}</Text>
            </View>
          )}
        </View>
      </>
    );
  }
}

export default withAppearance(KioskFlowOptionButtonComponent, styles);
