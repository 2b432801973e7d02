/*
 * Draws one free stretch of the day's timeline as a row of fixed height, with its duration, its
 * span in shop time and a dot on the line of the day. The row can be pressed only when the parent
 * passes onPress, and a press hands back the start of the stretch. The present time is left to
 * LiveHourComponent, which gets the same two dates and shows nothing while now lies outside them.
 */
import { Text, View } from 'react-native';
import { getPrettyTimeSpan, timeDifference } from '@/foundation/format/dates';
import { inShop } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import { calendar } from '@/foundation/texts/calendar';
import { textsOf } from '@/foundation/texts/Localization';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import { Icon } from '@/ui/parts/Icon';
import LiveHourComponent from './LiveHourComponent';

const texts = textsOf(calendar);

interface GapSpaceProps {
  fromDate: Date;
  toDate: Date;
  now: Date;
  /** Books in it. */
  onPress?: (from: Date) => void;
  testID?: string;
}

/**
 * The dot, the plus and the live hour are all placed from this value. At 58 the dot begins at 24
 * and the plus at 17, so both sit in the middle.
 */
const HEIGHT = 58;

const styles = (colors: Palette) => ({
  container: { height: HEIGHT, justifyContent: 'center', paddingLeft: 48, paddingRight: 80 },
  line: { position: 'absolute', top: 0, bottom: 0, left: 28, width: 2, backgroundColor: colors.borderContent },
  dot: {
    position: 'absolute',
    top: HEIGHT / 2 - 5,
    left: 24,
    width: 10,
    height: 10,
    backgroundColor: colors.secondaryContent,
    borderWidth: 2,
    borderColor: colors.borderPrimary,
    borderRadius: 5,
  },
  add: { position: 'absolute', top: (HEIGHT - 24) / 2, right: 24 },
  title: { fontFamily: FontFamily.medium, fontSize: 15, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
});

/** Free time between appointments. */
class GapSpaceComponent extends RowComponent<GapSpaceProps> {
  getSize() {
    return HEIGHT;
  }

  /**
   * The start alone tells gaps apart, so two gaps in one list must not begin at the same moment.
   */
  override getKey() {
    return `gap ${this.props.fromDate.getTime()}`;
  }

  override render() {
    // Without onPress the row is disabled and loses both its hint and its plus.
    const { fromDate, toDate, now, onPress, testID } = this.props;
    return (
      <Touchable
        style={this.styles.container}
        disabled={!onPress}
        accessibilityHint={onPress && texts.calendar_add_appointment}
        onPress={() => onPress?.(fromDate)}
        testID={testID}
      >
        <View style={this.styles.line} />
        <View style={this.styles.dot} />
        <Text style={this.styles.title} numberOfLines={1}>
          {`${texts.word_available} ${timeDifference(fromDate, toDate)}`}
        </Text>
        <Text style={this.styles.text} numberOfLines={1}>
          {getPrettyTimeSpan(inShop(fromDate), inShop(toDate))}
        </Text>
        {onPress && <Icon name="plus" color={this.colors.secondaryAccent} style={this.styles.add} />}
        <LiveHourComponent fromDate={fromDate} toDate={toDate} now={now} moveSize={HEIGHT} />
      </Touchable>
    );
  }
}

export default withAppearance(GapSpaceComponent, styles);
