import { View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { FitText } from '@/ui/parts/FitText';
import { Icon } from '@/ui/parts/Icon';

const styles = (colors: Palette) => ({
  container: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    padding: 20,
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderContent,
    borderRadius: 8,
  },
  title_text: { fontFamily: FontFamily.medium, fontSize: 18, color: colors.secondaryText },
  amount_text: { marginTop: 4, fontFamily: FontFamily.bold, fontSize: 36, color: colors.primaryText },
});

/** What the order costs by card or in cash. */
class PriceCard extends BasePureComponent<{ title: string; icon: string; amount: string }> {
  override render() {
    const { title, icon, amount } = this.props;
    return (
      <View style={this.styles.container}>
        <View style={this.theme.flex}>
          <FitText style={this.styles.title_text}>{title}</FitText>
          <FitText style={this.styles.amount_text}>{amount}</FitText>
        </View>
        <Icon name={icon} size={36} color={this.colors.secondaryAccent} />
      </View>
    );
  }
}

export default withAppearance(PriceCard, styles);
