/*
 * Draws the ticket that a guest shows at the door: cover, names, code, a torn edge and a few
 * facts. The reservation supplies event, session and customer, while the item supplies the code
 * and the kind of ticket. The caller decides through `isGood` whether the code appears, and passes
 * the colour behind the card, from which the notches are painted. Nothing is kept in state; apart
 * from the props, just the window's height changes the layout.
 */
import { Dimensions, Text, View } from 'react-native';
import QRCode from 'react-native-qrcode-svg';
import { formatOrderDateWithHour } from '@/foundation/format/dates';
import type { Palette } from '@/foundation/palette';
import { events } from '@/foundation/texts/events';
import { textsOf } from '@/foundation/texts/Localization';
import type { TandrelEventReservation, TandrelEventReservationItem } from '@/models/events/TandrelEventReservation';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Icon } from '@/ui/parts/Icon';
import EventCover from './EventCover';
import { eventName, eventPlace, timesOf } from './eventWords';

const texts = textsOf(events);

interface TicketCardProps {
  reservation: TandrelEventReservation;
  item: TandrelEventReservationItem;
  /** The code is good for the door. */
  isGood: boolean;
  /** Behind the card, so that its notches are holes. */
  ground: string;
}

/**
 * The radius of a notch: the circles are 28 across, and the row of the tear is as high as they
 * are.
 */
const NOTCH = 14;
/**
 * The side of the code and also of the box that stands in for it, so that the card changes little
 * in size when the code appears.
 */
const CODE = 248;
// It stays white in the dark, too: cameras read black on white.
const ink = '#0f172a';
const quiet = '#64748b';

const styles = (colors: Palette) => ({
  ticket: {
    width: '100%',
    maxWidth: 400,
    alignSelf: 'center',
    overflow: 'hidden',
    backgroundColor: colors.backgroundLight,
    borderRadius: 16,
  },
  cover: { height: 160 },
  cover_bare: { height: 112 },
  cover_low: { height: 72 },
  titles: { paddingHorizontal: 24, paddingTop: 16 },
  event: { fontFamily: FontFamily.special_bold, fontSize: 24, lineHeight: 30, color: ink },
  kind: { fontFamily: FontFamily.regular, fontSize: 17, color: quiet },
  code: { alignItems: 'center', gap: 12, paddingTop: 24, paddingBottom: 8 },
  code_text: { fontFamily: FontFamily.medium, fontSize: 16, letterSpacing: 2, color: quiet },
  wait: { width: CODE, height: CODE, alignSelf: 'center', justifyContent: 'center', gap: 16 },
  wait_text: { fontFamily: FontFamily.regular, fontSize: 16, lineHeight: 22, color: quiet, textAlign: 'center' },
  tear: { height: 2 * NOTCH, justifyContent: 'center', paddingHorizontal: 24 },
  dashes: { borderTopWidth: 2, borderStyle: 'dashed', borderColor: '#cbd5e1' },
  notch: { position: 'absolute', width: 2 * NOTCH, height: 2 * NOTCH, borderRadius: NOTCH },
  facts: { gap: 10, paddingHorizontal: 24, paddingTop: 8, paddingBottom: 20 },
  fact: { flexDirection: 'row', alignItems: 'baseline', gap: 16 },
  label: { fontFamily: FontFamily.regular, fontSize: 15, color: quiet },
  value: { flex: 1, fontFamily: FontFamily.medium, fontSize: 16, color: ink, textAlign: 'right' },
});

/** A ticket as its guest has it: the cover, the code that the door reads, and what she needs to know to get there. */
class TicketCard extends BaseComponent<TicketCardProps> {
  renderCode() {
    const { item, isGood } = this.props;
    // Either reason is enough to hold the code back: the ticket is not good for the door yet, or
    // the item has no code to draw.
    if (!isGood || !item.code)
      return (
        <View style={[this.styles.code, this.styles.wait]}>
          <Icon name="cash-clock" size={64} color={quiet} />
          <Text style={this.styles.wait_text}>{texts.events_ticket_not_ready}</Text>
        </View>
      );
    // The code is pure black on white and takes nothing from the palette, which keeps the contrast
    // for the reader. Level M of QR error correction can restore about 15 percent of a damaged
    // code. The line below shows just the first 8 characters in capitals, so "ab12cd34-ef56" is
    // printed as "AB12CD34", while the label for screen readers has the whole code.
    return (
      <View style={this.styles.code} role="img" aria-label={item.code} testID="event-ticket-code">
        <QRCode value={item.code} size={CODE} color="#000000" backgroundColor="#ffffff" ecl="M" />
        <Text style={this.styles.code_text}>{item.code.slice(0, 8).toUpperCase()}</Text>
      </View>
    );
  }

  renderTear() {
    const { ground: backgroundColor } = this.props;
    // Each notch is a full circle moved out by its radius of 14. The ticket's hidden overflow cuts
    // off the outer half, and the inner half in the colour of the ground looks like a hole. With
    // another colour than the one really behind the card, it would show as a spot.
    return (
      <View style={this.styles.tear}>
        <View style={this.styles.dashes} />
        <View style={[this.styles.notch, { left: -NOTCH, backgroundColor }]} />
        <View style={[this.styles.notch, { right: -NOTCH, backgroundColor }]} />
      </View>
    );
  }

  override render() {
    const { reservation, item } = this.props;
    const { event, eventSession, customer } = reservation;
    // Read at each render and not listened to. At a height of 699 the cover shrinks to 72, even
    // for an event with a picture; at 700 the picture decides between 160 and 112.
    const isLow = Dimensions.get('window').height < 700;
    // eventPlace takes its argument apart and so needs an event, hence the check before it;
    // timesOf accepts null for both. Facts without a value are dropped together with their label.
    const facts = [
      [texts.events_start, formatOrderDateWithHour(timesOf(event, eventSession).start)],
      [texts.events_address, event ? eventPlace(event) : ''],
      [texts.events_guest, customer?.getFullName()],
    ].filter(([, value]) => value);
    return (
      <View style={this.styles.ticket}>
        <EventCover
          event={event}
          // On a terminal the whole code is seen without scrolling.
          style={isLow ? this.styles.cover_low : event?.resourceUrl ? this.styles.cover : this.styles.cover_bare}
        />
        <View style={this.styles.titles}>
          <Text style={this.styles.event}>{eventName(event)}</Text>
          <Text style={this.styles.kind}>{item.ticket?.name || texts.events_view_ticket}</Text>
        </View>
        {this.renderCode()}
        {this.renderTear()}
        <View style={this.styles.facts}>
          {facts.map(([label, value]) => (
            <View key={label} style={this.styles.fact}>
              <Text style={this.styles.label}>{label}</Text>
              <Text style={this.styles.value}>{value}</Text>
            </View>
          ))}
        </View>
      </View>
    );
  }
}

export default withAppearance(TicketCard, styles);
