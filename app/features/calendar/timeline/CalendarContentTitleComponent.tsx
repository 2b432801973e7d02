/*
 * Draws the heading above a day's list: its title, the hours if there are some, and the number of
 * appointments. Its height is fixed, so the list can know the size without measuring.
 */
import { View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { calendar } from '@/foundation/texts/calendar';
import { textsOf } from '@/foundation/texts/Localization';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { RowComponent } from '@/ui/lists/RowComponent';
import { FitText } from '@/ui/parts/FitText';

const texts = textsOf(calendar);

interface ContentTitleProps {
  title: string;
  /** From when to when the day goes; empty where nobody keeps hours. */
  schedule: string;
  events: number;
}

/**
 * Used by the container style and by getSize. Both must agree, or the reported size would differ
 * from the drawn one.
 */
const HEIGHT = 130;

const styles = (colors: Palette) => ({
  container: {
    height: HEIGHT,
    justifyContent: 'center',
    gap: 4,
    paddingHorizontal: 24,
    borderBottomWidth: 1,
    borderBottomColor: colors.borderContent,
  },
  title: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.secondaryText },
});

/** Heads the list of a day. */
class CalendarContentTitleComponent extends RowComponent<ContentTitleProps> {
  getSize() {
    return HEIGHT;
  }

  override render() {
    const { title, schedule, events } = this.props;
    // Only exactly 1 takes the singular, so an empty day reads as 0 with the plural.
    const count = `${events} ${events === 1 ? texts.calendar_service : texts.calendar_services}`;
    // The double negation below turns an empty schedule into false, as React Native does not
    // accept a bare string inside a View.
    return (
      <View style={this.styles.container}>
        <FitText style={this.styles.title} accessibilityRole="header">
          {title}
        </FitText>
        {!!schedule && <FitText style={this.styles.text}>{schedule}</FitText>}
        <FitText style={this.styles.text}>{count}</FitText>
      </View>
    );
  }
}

export default withAppearance(CalendarContentTitleComponent, styles);
