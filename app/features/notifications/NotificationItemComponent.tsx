/*
 * Draws one message as a list row: an icon with a dot while it is unread, title, time and content,
 * and a button that removes it. The body is built once and then wrapped in a Touchable or a plain
 * View, depending on whether the parent passed onPress. The row changes nothing itself; it hands
 * the message back through onPress and onRemove, and the parent acts on it.
 */
import { Text, View } from 'react-native';
import {
  getMessageAttributes,
  getNotificationContent,
  getNotificationTitle,
} from '@/foundation/captions/messageAttributes';
import { formatDateHour } from '@/foundation/format/dates';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { notificationScreens } from '@/foundation/texts/notifications/notificationScreens';
import type { Message } from '@/models/notifications/Message';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import IconButton from '@/ui/controls/IconButton';
import { Touchable } from '@/ui/controls/Touchable';
import { heightOfRow, RowComponent } from '@/ui/lists/RowComponent';
import { Icon } from '@/ui/parts/Icon';

const texts = textsOf(notificationScreens);
/**
 * Title and content are each cut at two lines because the height does not grow with the text.
 * Larger fonts or more lines in the styles need a larger number here.
 */
const HEIGHT = 104;

/**
 * A function of the palette, so that the colours follow the appearance. withAppearance() receives
 * it below, and render() reads the result as this.styles.
 */
const styles = (colors: Palette) => ({
  container: { flexDirection: 'row', alignItems: 'center', paddingLeft: 24, paddingRight: 12 },
  message: { flex: 1, alignSelf: 'stretch', flexDirection: 'row', alignItems: 'center', gap: 16 },
  mark: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primaryContent,
    borderRadius: 20,
  },
  unread: {
    position: 'absolute',
    top: 0,
    right: 0,
    width: 12,
    height: 12,
    backgroundColor: colors.primaryAccent,
    borderWidth: 2,
    borderColor: colors.secondaryContent,
    borderRadius: 6,
  },
  texts: { flex: 1 },
  first_line: { flexDirection: 'row', alignItems: 'baseline', gap: 8 },
  title: { flex: 1, fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  time: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
  content: { marginTop: 2, fontFamily: FontFamily.regular, fontSize: 15, lineHeight: 19, color: colors.secondaryText },
});

interface NotificationItemProps {
  /**
   * Handed back whole to both callbacks, so one pair of handlers can serve all rows.
   */
  message: Message;
  /** Where it leads somewhere. */
  onPress?: (message: Message) => void;
  /**
   * Required, unlike onPress: a message that leads nowhere can still be removed.
   */
  onRemove: (message: Message) => void;
}

/** Something that she was told, with its way there and a way to be rid of it. */
class NotificationItemComponent extends RowComponent<NotificationItemProps> {
  getSize() {
    return HEIGHT;
  }

  override render() {
    const { message, onPress, onRemove } = this.props;
    const title = getNotificationTitle(message);
    const content = getNotificationContent(message);
    // Only an explicit false counts as unread; a message whose isRead is null or undefined gets
    // neither the dot nor the word in its label.
    const isNew = message.isRead === false;
    // What a screen reader says for the whole touchable row. Empty parts fall out, so a read
    // message with a title and no content is announced by its title alone, without stray commas.
    const label = [title, content, isNew && texts.notifications_new].filter(Boolean).join(', ');
    // Shared by both wrappers below, so the row looks the same and is found by the same testID
    // whether or not it can be pressed.
    const [look, testID] = [this.styles.message, 'notifications-message'];
    const body = (
      <>
        <View style={this.styles.mark}>
          <Icon
            name={getMessageAttributes(message.type).icon ?? 'bell'}
            size={22}
            color={this.colors.secondaryAccent}
          />
          {isNew && <View style={this.styles.unread} />}
        </View>
        <View style={this.styles.texts}>
          <View style={this.styles.first_line}>
            <Text style={this.styles.title} numberOfLines={2}>
              {title}
            </Text>
            <Text style={this.styles.time}>{formatDateHour(message.createdAt)}</Text>
          </View>
          <Text style={this.styles.content} numberOfLines={2}>
            {content}
          </Text>
        </View>
      </>
    );
    // The remove button stands beside the touchable part, not inside it, so pressing it does not
    // also open the message. Its label includes the title, to tell the buttons of several rows
    // apart.
    return (
      <View style={[this.styles.container, { height: heightOfRow(this) }]}>
        {onPress ? (
          <Touchable style={look} accessibilityLabel={label} onPress={() => onPress(message)} testID={testID}>
            {body}
          </Touchable>
        ) : (
          <View style={look} testID={testID}>
            {body}
          </View>
        )}
        <IconButton
          icon="close"
          size={20}
          label={`${texts.notifications_remove}: ${title}`}
          onPress={() => onRemove(message)}
          testID="notifications-remove"
        />
      </View>
    );
  }
}

export default withAppearance(NotificationItemComponent, styles);
