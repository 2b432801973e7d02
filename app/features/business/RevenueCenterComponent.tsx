/*
 * Shows a revenue centre as a touchable row with its name, and a second line when it is archived.
 * The row keeps no state and passes the whole centre to its handler, so the list above decides
 * what a press does. Its height is the same with or without the second line.
 */
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { revenueCenters } from '@/foundation/texts/revenueCenters';
import type { RevenueCenter } from '@/models/business/RevenueCenter';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import { Icon } from '@/ui/parts/Icon';

const texts = textsOf(revenueCenters);

interface CenterProps {
  revenueCenter: RevenueCenter;
  /**
   * Required, unlike in the category rows: this row is always touchable and always ends in a
   * chevron.
   */
  onPress: (revenueCenter: RevenueCenter) => void;
  testID?: string;
}

/**
 * Shared by the style and getSize, so the height that is drawn and the one that is reported stay
 * equal. It has to hold two lines, of 16 and 14, for an archived centre.
 */
const HEIGHT = 56;

const styles = (colors: Palette) => ({
  container: { height: HEIGHT, flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24 },
  texts: { flex: 1 },
  name: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
});

/** A revenue centre by its name. */
class RevenueCenterComponent extends RowComponent<CenterProps> {
  getSize() {
    return HEIGHT;
  }

  override render() {
    // Archived centres stay pressable, since the page behind the row is where they are put to use
    // again.
    const { revenueCenter, onPress, testID } = this.props;
    return (
      <Touchable style={this.styles.container} onPress={() => onPress(revenueCenter)} testID={testID}>
        <Icon name="store-outline" color={this.colors.secondaryAccent} />
        <View style={this.styles.texts}>
          <Text style={this.styles.name} numberOfLines={1}>
            {revenueCenter.name}
          </Text>
          {revenueCenter.archived && <Text style={this.styles.text}>{texts.revenue_center_archived}</Text>}
        </View>
        <Icon name="chevron-right" color={this.colors.iconMuted} />
      </Touchable>
    );
  }
}

export default withAppearance(RevenueCenterComponent, styles);
