import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { home } from '@/foundation/texts/home';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { letterScale } from '@/ui/base/letters';
import { RowComponent } from '@/ui/lists/RowComponent';

const texts = textsOf(home);

const styles = (colors: Palette) => ({
  container: { justifyContent: 'center', paddingHorizontal: 24 },
  title_text: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  text: { marginTop: 16, fontFamily: FontFamily.regular, fontSize: 16, lineHeight: 22, color: colors.secondaryText },
});

interface WelcomeProps {
  name: string;
  text?: string;
  /** Of what it stands for, so that nothing below moves. */
  height?: number;
}

/** Greets somebody who has nothing to look back on yet, and says what will be here. */
class WelcomeTitleComponent extends RowComponent<WelcomeProps> {
  getSize() {
    return this.props.height ?? 140;
  }

  override render() {
    const { name, text = texts.home_welcome_text } = this.props;
    return (
      <View style={[this.styles.container, { height: this.getSize() * letterScale() }]}>
        <Text style={this.styles.title_text} accessibilityRole="header" numberOfLines={1}>
          {name ? fillText(texts.home_welcome, { name }) : texts.home_welcome_nobody}
        </Text>
        <Text style={this.styles.text} numberOfLines={3}>
          {text}
        </Text>
      </View>
    );
  }
}

export default withAppearance(WelcomeTitleComponent, styles);
