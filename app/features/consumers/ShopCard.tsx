/*
 * Draws one business as a card of fixed size, with the picture on top and the name, category and
 * distance beneath. The distance is worked out at render time from the business and the position
 * passed in, and a tap returns the whole business to the owner.
 */
import { Text, View } from 'react-native';
import ShopPicture from '@/features/business/ShopPicture';
import type { Palette } from '@/foundation/palette';
import type { Business } from '@/models/business/Business';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { cardGround } from './cards.styles';
import type { Here } from './here';
import { distanceOf } from './shop';
import TwoLines from './TwoLines';

interface ShopCardProps {
  business: Business;
  /** Where she is: without it nobody knows how far it is. */
  here?: Here | null;
  onPress: (business: Business) => void;
  testID?: string;
}

/**
 * The width of 160 is repeated on the picture in render, so the two have to change together. The
 * fixed height keeps neighbouring cards level, however long their texts are.
 */
const styles = (colors: Palette) => ({
  container: { ...cardGround(colors), width: 160, height: 252 },
  texts: { padding: 12 },
  distance: { marginTop: 2, fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
});

/** A shop among others: its picture, what it is, and how far away. */
class ShopCard extends BasePureComponent<ShopCardProps> {
  /**
   * TwoLines takes plain strings, so a missing name or category becomes an empty one. The distance
   * goes in as its child, which puts it below both lines.
   */
  override render() {
    const { business, here, onPress, testID } = this.props;
    return (
      <Touchable style={this.styles.container} onPress={() => onPress(business)} testID={testID}>
        <ShopPicture business={business} width={160} radius={0} />
        <View style={this.styles.texts}>
          <TwoLines name={business.name ?? ''} text={business.businessCategory?.getName() ?? ''}>
            <Text style={this.styles.distance} numberOfLines={1}>
              {distanceOf(business, here)}
            </Text>
          </TwoLines>
        </View>
      </Touchable>
    );
  }
}

export default withAppearance(ShopCard, styles);
