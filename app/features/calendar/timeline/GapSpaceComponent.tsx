import { Text, View } from 'react-native';
import { getPrettyTimeSpan, timeDifference } from '@/foundation/format/dates';
import type { Palette } from '@/foundation/palette';
import { texts } from '@/foundation/texts/Localization';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { RowComponent } from '@/ui/lists/RowComponent';
import LiveHourComponent from './LiveHourComponent';

interface GapSpaceProps {
  fromDate: Date;
  toDate: Date;
  now: Date;
}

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
  title: { fontFamily: FontFamily.medium, fontSize: 15, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
});

/** Free time between appointments. */
class GapSpaceComponent extends RowComponent<GapSpaceProps> {
  getSize() {
    return HEIGHT;
  }

  override getKey() {
    return `gap ${this.props.fromDate.getTime()}`;
  }

  override render() {
    const { fromDate, toDate, now } = this.props;
    return (
      <View style={this.styles.container}>
        <View style={this.styles.line} />
        <View style={this.styles.dot} />
        <Text style={this.styles.title} numberOfLines={1}>
          {`${texts.word_available} ${timeDifference(fromDate, toDate)}`}
        </Text>
        <Text style={this.styles.text} numberOfLines={1}>
          {getPrettyTimeSpan(fromDate, toDate)}
        </Text>
        <LiveHourComponent fromDate={fromDate} toDate={toDate} now={now} moveSize={HEIGHT} />
      </View>
    );
  }
}

export default withAppearance(GapSpaceComponent, styles);
