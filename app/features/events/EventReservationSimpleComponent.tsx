/*
 * Draws one reservation as a row of a list, either tall with its lines stacked or, if wide is set,
 * flat with its texts in columns. render works out the texts once, and both layouts draw them
 * through renderText. The guest's email appears only in the wide one. At the end of the row the
 * status is shown by colour and icon alone, while its wording goes into the accessibility label.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { getEventReservationStatusAttributes } from '@/foundation/captions/reservationAttributes';
import { underWhite } from '@/foundation/format/colors';
import { formatOrderDateWithHour } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { getInitialsFromName } from '@/foundation/format/names';
import type { Palette } from '@/foundation/palette';
import { events } from '@/foundation/texts/events';
import { textsOf } from '@/foundation/texts/Localization';
import type { TandrelEventReservation } from '@/models/events/TandrelEventReservation';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import { FitText } from '@/ui/parts/FitText';
import { Icon } from '@/ui/parts/Icon';
import { countTickets, currencyOf, progressOf, timesOf } from './eventWords';

const texts = textsOf(events);

interface ReservationRowProps {
  reservation: TandrelEventReservation;
  /** One line with columns, for sideways tablets. */
  wide?: boolean;
  /**
   * Without it the touchable gets no handler at all, instead of one that does nothing.
   */
  onPress?: (reservation: TandrelEventReservation) => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/**
 * These two heights feed both the styles and getSize. Change them only here, or the size that a
 * row reports would no longer be the one it is drawn with.
 */
const HEIGHT = 112;
const WIDE_HEIGHT = 64;

const styles = (colors: Palette) => ({
  container: { height: HEIGHT, flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24 },
  container_wide: { height: WIDE_HEIGHT },
  texts: { flex: 1, gap: 2 },
  name: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  amount: { fontFamily: FontFamily.bold, fontSize: 16, color: colors.primaryText },
  status: { width: 32, height: 32, alignItems: 'center', justifyContent: 'center', borderRadius: 16 },
});

/** Each kind once, in the order in which they were bought, and how many guests are in. */
function ticketLabel(reservation: TandrelEventReservation) {
  const items = reservation.items ?? [];
  // A ticket without a name yields an empty array, which flatMap drops. The Set keeps the first of
  // each name in its place: Adult, Child, Adult becomes "Adult, Child".
  const names = [...new Set(items.flatMap(({ ticket }) => ticket?.name || []))];
  // If no ticket has a name, their number stands in: three nameless tickets give countTickets(3).
  // With no tickets at all the text is empty.
  const kinds = names.length ? names.join(', ') : items.length ? countTickets(items.length) : '';
  // Empty parts are dropped before joining, so no separator is left at either end.
  return [kinds, progressOf(reservation)].filter(Boolean).join(' · ');
}

/** Somebody who comes to an event, with her tickets. */
class EventReservationSimpleComponent extends RowComponent<ReservationRowProps> {
  getSize() {
    return this.props.wide ? WIDE_HEIGHT : HEIGHT;
  }

  /**
   * Both kinds of text keep to one line. The row has a fixed height, and a name that wrapped would
   * push the lines below it out of place.
   */
  renderText = (text: string, look: object = this.styles.text) => {
    const Line = this.props.wide ? FitText : Text;
    return (
      <Line style={look} numberOfLines={1}>
        {text}
      </Line>
    );
  };

  override render() {
    const { reservation, wide, onPress, style, testID } = this.props;
    const { customer, event, eventSession, status, total, id } = reservation;
    const name = customer?.getFullName() || texts.events_reservation;
    // May come out empty. The tall layout then leaves the line out, while the wide one keeps an
    // empty column so that the others stay where they are.
    const when = formatOrderDateWithHour(timesOf(event, eventSession).start);
    const amount = formatAmount(currencyOf(reservation), total);
    const { color, icon, text } = getEventReservationStatusAttributes(status);
    // The widths are shares. With the 2 of the name they add up to 7, so the name takes 2/7 of the
    // space left over by the avatar, the amount, the status and the gaps. A missing email stays in
    // as an empty string, for the same reason as an empty date.
    const columns: [flex: number, text: string][] = [
      [1.5, customer?.email ?? ''],
      [1, when],
      [1.5, ticketLabel(reservation)],
      [1, `#${id}`],
    ];
    return (
      <Touchable
        style={[this.styles.container, wide && this.styles.container_wide, style]}
        onPress={onPress && (() => onPress(reservation))}
        accessibilityLabel={`${name}, ${text}`}
        testID={testID}
      >
        <AvatarComponent size={wide ? 32 : 56} initials={getInitialsFromName(name)} />
        {wide ? (
          <>
            <View style={{ flex: 2 }}>{this.renderText(name, this.styles.name)}</View>
            {columns.map(([flex, column], place) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: a column is known by its place
              <View key={place} style={{ flex }}>
                {this.renderText(column)}
              </View>
            ))}
            {this.renderText(amount, this.styles.amount)}
          </>
        ) : (
          <View style={this.styles.texts}>
            {this.renderText(name, this.styles.name)}
            {!!when && this.renderText(when)}
            {this.renderText(ticketLabel(reservation))}
            {this.renderText(`#${id} · ${amount}`)}
          </View>
        )}
        <View style={[this.styles.status, { backgroundColor: underWhite(color) }]}>
          <Icon name={icon} size={20} color={this.colors.textOnDark} />
        </View>
      </Touchable>
    );
  }
}

export default withAppearance(EventReservationSimpleComponent, styles);
