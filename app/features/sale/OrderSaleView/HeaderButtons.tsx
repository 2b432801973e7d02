import { View } from 'react-native';
import { discounts } from '@/foundation/texts/discounts';
import { textsOf } from '@/foundation/texts/Localization';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';

const texts = textsOf(discounts);

interface HeaderButtonsProps {
  onPressDiscount: () => void;
  onPressMenu: () => void;
}

class HeaderButtons extends BaseComponent<HeaderButtonsProps> {
  private renderButton(icon: string, label: string, onPress: () => void, testID: string) {
    return (
      <Touchable
        style={this.theme.menu_header_button}
        onPress={onPress}
        accessibilityLabel={label}
        testID={`order-sale-${testID}`}
      >
        <Icon name={icon} color={this.colors.iconPrimary} />
      </Touchable>
    );
  }

  override render() {
    const { onPressDiscount, onPressMenu } = this.props;
    return (
      <View style={this.theme.row}>
        {this.renderButton('sale-outline', texts.discounts_add, onPressDiscount, 'add-discount')}
        {this.renderButton('dots-horizontal', texts.word_actions, onPressMenu, 'menu')}
      </View>
    );
  }
}

export default withAppearance(HeaderButtons);
