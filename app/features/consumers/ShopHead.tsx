/*
 * Draws the head of a shop as a list row: the picture, and beside it the name, category, place and
 * phone number. Each detail passes through renderLine, which leaves out those without text. The
 * phone getter feeds both the written number and the link that dials it, so the two refer to the
 * same number.
 */
import { Linking, Text, View } from 'react-native';
import ShopPicture from '@/features/business/ShopPicture';
import { writePhone } from '@/foundation/format/phones';
import type { Palette } from '@/foundation/palette';
import type { Business } from '@/models/business/Business';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { heightOfRow, RowComponent } from '@/ui/lists/RowComponent';
import { FitText } from '@/ui/parts/FitText';
import { Icon } from '@/ui/parts/Icon';
import { placeOf } from './shop';

/**
 * This is the height reported to the list. The view itself takes heightOfRow as a minimum, so its
 * content can still make it taller.
 */
const HEIGHT = 160;

const styles = (colors: Palette) => ({
  container: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    paddingHorizontal: 24,
    backgroundColor: colors.secondaryContent,
    borderBottomWidth: 1,
    borderBottomColor: colors.borderContent,
  },
  texts: { flex: 1 },
  name: { fontFamily: FontFamily.special_bold, fontSize: 24, color: colors.primaryText },
  line: { minHeight: 24, flexDirection: 'row', alignItems: 'center', gap: 6, marginTop: 4 },
  text: { flexShrink: 1, fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
  link: { color: colors.secondaryAccent },
});

/** What a shop is, where it is, and how to reach it. */
class ShopHead extends RowComponent<{ business: Business }> {
  getSize() {
    return HEIGHT;
  }

  /**
   * The text is tested before the link, so a link without text draws nothing and can't be opened.
   * With text but no link the line is drawn in the normal colour and its touch is disabled, as for
   * the category and the place.
   */
  private renderLine(icon: string, text: string | null | undefined, link?: string) {
    if (!text) return null;
    return (
      <Touchable style={this.styles.line} disabled={!link} hitSlop={10} onPress={() => link && Linking.openURL(link)}>
        <Icon name={icon} size={20} color={this.colors.iconSecondary} />
        <Text style={[this.styles.text, !!link && this.styles.link]} numberOfLines={1}>
          {text}
        </Text>
      </Touchable>
    );
  }

  /**
   * The customer service number goes before the general one. A business without details, or with
   * neither number, gives null.
   */
  private get phone() {
    const { businessDetail } = this.props.business;
    return businessDetail?.customerServicePhoneNumber ?? businessDetail?.phoneNumber ?? null;
  }

  override render() {
    const { business } = this.props;
    return (
      <View style={[this.styles.container, { minHeight: heightOfRow(this) }]}>
        <ShopPicture business={business} width={116} />
        <View style={this.styles.texts}>
          <FitText style={this.styles.name} accessibilityRole="header">
            {business.name}
          </FitText>
          {this.renderLine('tag-outline', business.businessCategory?.getName())}
          {this.renderLine('map-marker-outline', placeOf(business)?.firstLine)}
          {this.renderLine('phone-outline', writePhone(this.phone), `tel:${this.phone?.getFullPhoneNumber()}`)}
        </View>
      </View>
    );
  }
}

export default withAppearance(ShopHead, styles);
