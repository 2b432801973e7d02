/*
 * Draws one choosable card for a catalog item and reports a press by the item's stored id. Texts
 * come from the option first and from the item second, while amount and picture come from the item
 * alone, so the card can still be drawn and pressed while `item` is null. Nothing is remembered
 * here: a press only calls `onPress`, and the selected look changes when the parent passes a new
 * `selected`.
 */
import { Text, View } from 'react-native';
import { sheerOf } from '@/foundation/format/colors';
import type { Palette } from '@/foundation/palette';
import type { Item } from '@/models/catalog/Item';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { FitText } from '@/ui/parts/FitText';
import { Icon } from '@/ui/parts/Icon';
import TintedPicture from '@/ui/parts/TintedPicture';
import type { FlowOption } from './flowConfig';

interface ContentCardProps {
  option: FlowOption;
  /** Null while the catalog does not know it. */
  item: Item | null;
  selected: boolean;
  /** One of several that can be chosen together. */
  several: boolean;
  /**
   * Gets `option.itemId` exactly as stored, so '7' arrives as text; a receiver that needs the
   * number has to convert it, as `toItemId` does.
   */
  onPress: (itemId: unknown) => void;
  testID?: string;
}

/**
 * Width and height alike, and the offsets below are derived from it. With 90 the card begins 30
 * under the container's top, so the picture overlaps it by 60.
 */
const PICTURE = 90;

/**
 * Text keeps clear of the picture through numbers that belong together. The picture ends 16 + 90 =
 * 106 from the left, and the head begins at 3 + 16 + 102 = 121. The head reaches down to at least
 * 30 + 3 + 68 = 101, below the picture's edge at 90, so whatever follows can use the full width.
 * The border is 3 wide in both states, so selecting a card doesn't shift its content.
 */
const styles = (colors: Palette) => ({
  /** The picture stands out over the upper edge. */
  container: { flex: 1, paddingTop: PICTURE / 3 },
  card: {
    flex: 1,
    paddingHorizontal: 16,
    paddingBottom: 16,
    backgroundColor: colors.secondaryContent,
    borderWidth: 3,
    borderColor: colors.borderContent,
    borderRadius: 16,
  },
  card_selected: { borderColor: colors.primaryAccent, boxShadow: `0 0 16px ${sheerOf(colors.primaryAccent, 0.4)}` },
  picture: { position: 'absolute', top: 0, left: 16, width: PICTURE, height: PICTURE, borderRadius: 12 },
  head: { minHeight: 68, marginLeft: PICTURE + 12, justifyContent: 'center', paddingVertical: 8 },
  title_text: { fontFamily: FontFamily.special_bold, fontSize: 22, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.secondaryText },
  price: {
    marginTop: 8,
    paddingHorizontal: 16,
    paddingVertical: 8,
    backgroundColor: sheerOf(colors.primaryAccent, 0.1),
    borderRadius: 8,
  },
  price_text: { fontFamily: FontFamily.bold, fontSize: 24, color: colors.primaryText },
  feature: { minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: 12 },
  feature_text: { flex: 1, fontFamily: FontFamily.regular, fontSize: 17, color: colors.primaryText },
  check: {
    position: 'absolute',
    top: PICTURE / 3 - 10,
    right: -10,
    width: 32,
    height: 32,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.positive,
    borderRadius: 16,
  },
});

/** An item of the catalog as an answer: the whole card is the button. */
class KioskFlowContentCardComponent extends BasePureComponent<ContentCardProps> {
  handleOnPress = () => this.props.onPress(this.props.option.itemId);

  override render() {
    const { option, item, selected, several, testID } = this.props;
    // Only null and undefined fall through `??`: an empty title in the option stays empty and
    // doesn't bring in the item's name.
    const title = option.title ?? item?.name ?? '';
    const text = option.description ?? item?.description;
    // Only a checkbox has a checked state to announce, so a single choice leaves `aria-checked`
    // undefined. Picture and check mark come after the card because later siblings are painted
    // over earlier ones.
    return (
      <Touchable
        style={this.styles.container}
        role={several ? 'checkbox' : 'button'}
        aria-checked={several ? selected : undefined}
        accessibilityLabel={[title, item?.getAmount()].filter(Boolean).join(', ')}
        onPress={this.handleOnPress}
        testID={testID}
      >
        <View style={[this.styles.card, selected && this.styles.card_selected]}>
          <View style={this.styles.head}>
            <FitText style={this.styles.title_text} numberOfLines={2}>
              {title}
            </FitText>
          </View>
          {!!text && !option.features?.length && <Text style={this.styles.text}>{text}</Text>}
          {item && (
            <View style={this.styles.price}>
              <Text style={this.styles.price_text}>{item.getAmount()}</Text>
            </View>
          )}
          {option.features?.map(feature => (
            <View key={feature} style={this.styles.feature}>
              <Icon name="check-circle-outline" color={this.colors.positive} />
              <Text style={this.styles.feature_text}>{feature}</Text>
            </View>
          ))}
        </View>
        <TintedPicture name={title} source={item?.resourceUrl ?? null} style={this.styles.picture} />
        {selected && (
          <View style={this.styles.check}>
            <Icon name="check-bold" size={20} color={this.colors.textOnDark} />
          </View>
        )}
      </Touchable>
    );
  }
}

export default withAppearance(KioskFlowContentCardComponent, styles);
