/*
 * Draws one broadcast as a pressable row of fixed height: a title with a dot while it is unread, a
 * line of body text if there is one, and a last line that joins an optional badge with a state and
 * a time. The words of that last line come from describeState and describeTime and are put
 * together in render. The row keeps no state of its own, and a press hands the whole broadcast
 * back to the parent.
 */
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { orvaneMessages } from '@/foundation/texts/orvanes/orvaneMessages';
import { type OrvaneBroadcast, OrvaneBroadcastStatus as Status } from '@/models/orvane/OrvaneBroadcast';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import StatusBadge from '@/ui/parts/StatusBadge';
import { describeTime, standsOut } from './describeBroadcast';

const texts = textsOf(orvaneMessages);

interface BroadcastRowProps {
  broadcast: OrvaneBroadcast;
  onPress: (broadcast: OrvaneBroadcast) => void;
  testID: string;
}

/**
 * Shared by the container style and getSize, so the height a row reports is the height it is drawn
 * with. The row does not grow with its content, which is why each text in it is cut to one line.
 */
const HEIGHT = 92;

const styles = (colors: Palette) => ({
  container: { height: HEIGHT, justifyContent: 'center', paddingHorizontal: 24 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  unread: { width: 10, height: 10, backgroundColor: colors.primaryAccent, borderRadius: 5 },
  title: { flex: 1, fontFamily: FontFamily.regular, fontSize: 17, color: colors.primaryText },
  title_unread: { fontFamily: FontFamily.bold },
  body: { marginTop: 2, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  meta_line: { marginTop: 4 },
  meta: { fontFamily: FontFamily.regular, fontSize: 12, color: colors.secondaryText },
});

/** A message in a few words, and how far it is. */
class BroadcastRow extends RowComponent<BroadcastRowProps> {
  getSize() {
    return HEIGHT;
  }

  /**
   * The order of the checks matters: a draft is called a draft whatever its counts say. With no
   * deliveries, null as well as 0, the author's name stands in. After that a null readCount counts
   * as 0, so 12 deliveries without a readCount are filled in as read 0, count 12.
   */
  private describeState() {
    const { status, authorName, deliveryCount, readCount } = this.props.broadcast;
    if (status === Status.DRAFT) return texts.orvane_message_draft;
    if (!deliveryCount) return authorName;
    return fillText(texts.orvane_message_read_by, { read: readCount ?? 0, count: deliveryCount });
  }

  override render() {
    const { broadcast, onPress, testID } = this.props;
    const { title, body, isUnread } = broadcast;
    // The badge needs a colour as well as a priority, because that colour is the key looked up in
    // the palette.
    const priority = standsOut(broadcast);
    // In the last line, filter(Boolean) drops a missing author or time, so no separator is left
    // standing alone.
    return (
      <Touchable style={this.styles.container} onPress={() => onPress(broadcast)} testID={testID}>
        <View style={this.styles.line}>
          {isUnread && <View style={this.styles.unread} role="img" aria-label={texts.orvane_message_unread} />}
          <Text style={[this.styles.title, isUnread && this.styles.title_unread]} numberOfLines={1}>
            {title}
          </Text>
        </View>
        {!!body && (
          <Text style={this.styles.body} numberOfLines={1}>
            {body}
          </Text>
        )}
        <View style={[this.styles.line, this.styles.meta_line]}>
          {priority?.color && <StatusBadge text={priority.text} color={this.colors[priority.color]} />}
          <Text style={this.styles.meta} numberOfLines={1}>
            {[this.describeState(), describeTime(broadcast)].filter(Boolean).join(' · ')}
          </Text>
        </View>
      </Touchable>
    );
  }
}

export default withAppearance(BroadcastRow, styles);
