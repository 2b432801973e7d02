import { Text, View } from 'react-native';
import { shownAt } from '@/foundation/format/clock';
import { formatDateHour, getPrettyDateForTitle, getPrettyDuration } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { toDate } from '@/foundation/format/readDate';
import { chat } from '@/foundation/texts/chats/chat';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import type { ChatService } from '@/models/chats/ChatMessage';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { Icon } from '@/ui/parts/Icon';
import styles from './MessageRows.styles';

const texts = textsOf(chat);

/** The appointment that somebody writes about: its hour is what both look for. */
class MessageServiceComponent extends BasePureComponent<{ service: ChatService; own: boolean }> {
  override render() {
    const { service, own } = this.props;
    const { name, place, minutes, reservationDate, timezone, price, currency } = service;
    const date = toDate(reservationDate);
    const shown = date && shownAt(timezone ?? null, date);
    const time = getPrettyDuration(minutes);
    return (
      <View style={[this.styles.service, own && this.styles.service_own]} testID="chat-service">
        <View style={this.styles.service_top}>
          <View style={this.styles.service_texts}>
            <Text style={this.styles.service_name} numberOfLines={1}>
              {name}
            </Text>
            <Text style={this.styles.service_text} numberOfLines={1}>
              {place ? fillText(texts.chat_at_place, { time, place }) : time}
            </Text>
          </View>
          <View style={[this.styles.badge, this.theme.background_positive]}>
            <Icon name="calendar-check" size={22} color={this.colors.textOnDark} />
          </View>
        </View>
        <View style={this.styles.service_bottom}>
          <View>
            <Text style={this.styles.service_day}>{getPrettyDateForTitle(shown)}</Text>
            <Text style={this.styles.service_time}>{formatDateHour(shown)}</Text>
          </View>
          {price !== null && <Text style={this.styles.service_price}>{formatAmount(currency, price)}</Text>}
        </View>
      </View>
    );
  }
}

export default withAppearance(MessageServiceComponent, styles);
