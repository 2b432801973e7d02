import type { ReactNode } from 'react';
import { ScrollView, Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';

interface StepPageProps {
  /** What is asked for in this step. */
  question: string;
  children: ReactNode;
  /** Stays at the bottom edge: what it comes to, and the way on. */
  foot?: ReactNode;
}

const styles = (colors: Palette) => ({
  content: { ...theme(colors).tablet_center, paddingBottom: 32 },
  question: {
    marginHorizontal: 24,
    marginTop: 20,
    fontFamily: FontFamily.regular,
    fontSize: 17,
    color: colors.secondaryText,
  },
});

/** One question of a refund after the other. */
class StepPage extends BaseComponent<StepPageProps> {
  override render() {
    const { question, children, foot } = this.props;
    return (
      <>
        <ScrollView style={this.theme.flex_1}>
          <View style={this.styles.content}>
            <Text style={this.styles.question}>{question}</Text>
            {children}
          </View>
        </ScrollView>
        {foot}
      </>
    );
  }
}

export default withAppearance(StepPage, styles);
