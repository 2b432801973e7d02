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
  container: { paddingHorizontal: 24 },
  content: { flex: 1, justifyContent: 'center' },
  /** As the charts that will be here. */
  card: {
    marginTop: 16,
    marginBottom: 28,
    paddingHorizontal: 16,
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderContent,
    borderRadius: 8,
  },
  title_text: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  text: { marginTop: 8, fontFamily: FontFamily.regular, fontSize: 16, lineHeight: 22, color: colors.secondaryText },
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
    const { name, text = texts.home_welcome_text, height } = this.props;
    return (
      <View style={[this.styles.container, { height: this.getSize() * letterScale() }]}>
        <View style={[this.styles.content, !!height && this.styles.card]}>
          <Text style={this.styles.title_text} accessibilityRole="header" numberOfLines={1}>
            {name ? fillText(texts.home_welcome, { name }) : texts.home_welcome_nobody}
          </Text>
          <Text style={this.styles.text} numberOfLines={3}>
            {text}
          </Text>
        </View>
      </View>
    );
  }
}

export default withAppearance(WelcomeTitleComponent, styles);
