/*
 * Shows a count on a small round-ended button and, when pressed, opens a preview of the order
 * being built. The count comes from the parent, while the order is fetched from OrderManager at
 * the press, so it is up to the parent to keep the number in step. The preview is mounted next to
 * the button and opened through a ref.
 */
import React from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { OrderManager } from '@/features/draft/OrderManager';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import type { Navigation } from '@/shell/navigation/navigate';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';
import { Touchable } from '@/ui/controls/Touchable';
import { FitText } from '@/ui/parts/FitText';
import { Icon } from '@/ui/parts/Icon';
import OrderMiniSelectorComponent from './OrderMiniSelectorComponent';

const texts = textsOf(orderRecords);

/**
 * The radius is half the height, which makes the ends round; change them together. With the
 * hitSlop of 6 on each side, the 32 points of height react to touches over 44.
 */
const styles = (colors: Palette) => ({
  container: {
    ...theme(colors).elevation2,
    height: 32,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 12,
    backgroundColor: colors.primaryAccent,
    borderRadius: 16,
  },
  text: { fontFamily: FontFamily.bold, fontSize: 18, color: colors.textOnDark },
});

interface CartButtonProps {
  count: number;
  /** From where the preview leads on to the summary. */
  navigation: Navigation;
  /**
   * Applied after the container style, so its entries win over those of the button.
   */
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** How much is in the order that is being built. A press shows it. */
class OrderMenuCartButtonComponent extends BasePureComponent<CartButtonProps> {
  private preview = React.createRef<InstanceType<typeof OrderMiniSelectorComponent>>();

  handleOnPress = () => {
    // Read at the press and not during render, so the preview gets the order that is current at
    // that moment, even if this component has not been drawn again since. Without an order the
    // press does nothing.
    const order = OrderManager.getInstance().getOrder();
    if (order) this.preview.current?.present(order);
  };

  override render() {
    const { count, navigation, style, testID } = this.props;
    return (
      <>
        <Touchable
          style={[this.styles.container, style]}
          activeOpacity={0.8}
          hitSlop={6}
          accessibilityLabel={`${texts.word_order}: ${count}`}
          onPress={this.handleOnPress}
          testID={testID}
        >
          <FitText style={this.styles.text}>{String(count)}</FitText>
          <Icon name="cart-arrow-right" size={20} color={this.colors.textOnDark} />
        </Touchable>
        <OrderMiniSelectorComponent ref={this.preview} navigation={navigation} />
      </>
    );
  }
}

export default withAppearance(OrderMenuCartButtonComponent, styles);
