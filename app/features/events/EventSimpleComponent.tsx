/*
 * Draws one event as a pressable list row in one of two layouts: stacked lines beside a picture,
 * or a single line of columns when `wide` is set. Both layouts take their words from the same
 * helpers and getters, and both end in a round status mark. The row works out its own height in
 * getSize and render applies that same height, so the lines that are counted and the lines that
 * are drawn must come from one list.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { getEventStatusAttributes } from '@/foundation/captions/reservationAttributes';
import { underWhite } from '@/foundation/format/colors';
import type { Palette } from '@/foundation/palette';
import { events } from '@/foundation/texts/events';
import { textsOf } from '@/foundation/texts/Localization';
import type { TandrelEvent } from '@/models/events/TandrelEvent';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import { FitText } from '@/ui/parts/FitText';
import { Icon } from '@/ui/parts/Icon';
import ResourceImageComponent from '@/ui/parts/ResourceImageComponent';
import { ResourceResizeType } from '@/ui/parts/ResourceResizeType';
import { countKinds, countSessions, eventName, eventPlace, eventWhen } from './eventWords';

const texts = textsOf(events);

interface EventRowProps {
  event: TandrelEvent;
  /**
   * Gets the event itself, so that one handler can serve a whole list.
   */
  onPress?: (event: TandrelEvent) => void;
  /** One line with columns, for sideways tablets. */
  wide?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

const WIDE_HEIGHT = 64;
/**
 * NAME and LINE are the line heights in the styles and also the terms of getSize, so the text and
 * the row's height change together.
 */
const NAME = 24;
const LINE = 20;
/**
 * AROUND is the room above and below the stacked text taken together; LEAST is the floor under the
 * sum and leaves space around the picture of 72.
 */
const AROUND = 24;
const LEAST = 96;

const styles = (colors: Palette) => ({
  container: { flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24 },
  picture: { width: 72, height: 72, borderRadius: 8, overflow: 'hidden' },
  picture_wide: { width: 32, height: 32, borderRadius: 4, overflow: 'hidden' },
  texts: { flex: 1 },
  name: { fontFamily: FontFamily.bold, fontSize: 17, lineHeight: NAME, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 15, lineHeight: LINE, color: colors.secondaryText },
  status: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center', borderRadius: 20 },
});

/** An event in a list: what, when, where, and how it stands. */
class EventSimpleComponent extends RowComponent<EventRowProps> {
  /**
   * Two lines make 24 + 24 + 2 * 20 = 88, which is raised to 96; four lines make 128. The wide row
   * has one height whatever the event holds.
   */
  getSize() {
    return this.props.wide ? WIDE_HEIGHT : Math.max(LEAST, AROUND + NAME + this.lines.length * LINE);
  }

  /**
   * Payment at the venue is mentioned just for a paid event. The empty string stands for nothing
   * to say and is filtered out by the callers.
   */
  private get paid() {
    const { isPaid, payAtVenue } = this.props.event;
    return isPaid ? (payAtVenue ? texts.events_pay_at_venue : texts.events_paid) : '';
  }

  /**
   * Null is an event without a limit and gives no text, while a capacity of 0 is still written
   * out.
   */
  private get seats() {
    const { capacity } = this.props.event;
    return capacity === null ? '' : `${texts.events_capacity}: ${capacity}`;
  }

  /** Below the name. */
  private get lines() {
    const { event } = this.props;
    const { tickets, sessions, description, status } = event;
    // Sessions are mentioned when there are some, but the kinds of ticket are counted even at
    // zero.
    const details = [
      countKinds(tickets?.length ?? 0),
      sessions?.length ? countSessions(sessions.length) : '',
      this.seats,
    ];
    // Empty entries have to go before anything is counted, since what is left here decides both
    // the drawn lines and the height.
    return [
      getEventStatusAttributes(status).text,
      eventWhen(event),
      eventPlace(event),
      description?.trim(),
      details.filter(Boolean).join(' · '),
      this.paid,
    ].filter(Boolean);
  }

  /**
   * Either component keeps to one line, which the computed height relies on: a text that wrapped
   * would run out of its row.
   */
  renderLine = (text: string | null | undefined, look: object = this.styles.text) => {
    const Line = this.props.wide ? FitText : Text;
    return (
      <Line key={text} style={look} numberOfLines={1}>
        {text}
      </Line>
    );
  };

  renderNormalContent() {
    const { event } = this.props;
    return (
      <View style={this.styles.texts}>
        {this.renderLine(eventName(event), this.styles.name)}
        {this.lines.map(line => this.renderLine(line))}
      </View>
    );
  }

  renderExtendedContent() {
    const { event } = this.props;
    const { tickets, sessions, status } = event;
    // The shares add up to 10, so name, time and place get a fifth of the width each. Empty texts
    // are kept here, unlike in the stacked lines, because a dropped column would shift the others
    // out of line with the rows above and below.
    const columns: [flex: number, text: string, look?: object][] = [
      [2, eventName(event), this.styles.name],
      [2, eventWhen(event)],
      [2, eventPlace(event)],
      [1, countKinds(tickets?.length ?? 0)],
      [1, countSessions(sessions?.length ?? 0)],
      [1, [this.seats, this.paid].filter(Boolean).join(' · ')],
      [1, getEventStatusAttributes(status).text],
    ];
    return columns.map(([flex, text, look], place) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: a column is known by its place
      <View key={place} style={{ flex }}>
        {this.renderLine(text, look)}
      </View>
    ));
  }

  override render() {
    // The caller's style comes last in the array, so a height in it wins over the one from
    // getSize. Without onPress the Touchable gets undefined instead of a wrapper that does
    // nothing.
    const { event, wide, onPress, style, testID } = this.props;
    const { color, icon } = getEventStatusAttributes(event.status);
    return (
      <Touchable
        style={[this.styles.container, { height: this.getSize() }, style]}
        onPress={onPress && (() => onPress(event))}
        accessibilityLabel={eventName(event)}
        testID={testID}
      >
        <ResourceImageComponent
          source={event.imageSource()}
          resourceSizeType={wide ? ResourceResizeType.SMALL : ResourceResizeType.MEDIUM}
          placeholderIcon="calendar-check-outline"
          style={wide ? this.styles.picture_wide : this.styles.picture}
        />
        {wide ? this.renderExtendedContent() : this.renderNormalContent()}
        <View style={[this.styles.status, { backgroundColor: underWhite(color) }]}>
          <Icon name={icon} size={20} color={this.colors.textOnDark} />
        </View>
      </Touchable>
    );
  }
}

export default withAppearance(EventSimpleComponent, styles);
