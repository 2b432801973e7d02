/*
 * Shows a sheet with four colours and the choice of none, and answers with the one pressed. The
 * caller presents it with the current choice, which content() marks with a check. The same sheet
 * serves to flag a chat and to filter the list, so it changes nothing itself and leaves the
 * outcome to whoever asked.
 */
import { Text, View } from 'react-native';
import { getFlagAttributes } from '@/foundation/captions/messageAttributes';
import type { Palette } from '@/foundation/palette';
import { chatList } from '@/foundation/texts/chats/chatList';
import { textsOf } from '@/foundation/texts/Localization';
import { Flag } from '@/models/chats/Chat';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';

const texts = textsOf(chatList);
/**
 * The order on the sheet. Null is a choice like the others and means no flag, so an answer of null
 * must not be taken for a dismissed sheet.
 */
const FLAGS = [Flag.BLUE, Flag.RED, Flag.GREEN, Flag.YELLOW, null];

/**
 * Five choices of 56 and twice 24 of padding need 328, which leaves 32 to share out between them
 * on a screen 360 wide.
 */
const styles = (colors: Palette) => ({
  title_text: {
    marginBottom: 16,
    textAlign: 'center',
    fontFamily: FontFamily.special_bold,
    fontSize: 17,
    color: colors.primaryText,
  },
  flags: { flexDirection: 'row', justifyContent: 'space-between', paddingHorizontal: 24 },
  flag: { width: 56, alignItems: 'center', gap: 4 },
  flag_text: { fontFamily: FontFamily.regular, fontSize: 12, color: colors.secondaryText },
  chosen: { position: 'absolute', top: -4, right: 2, borderRadius: 10, backgroundColor: colors.secondaryContent },
});

/** The colours with which people mark their chats, for one of them or to look for some. */
class ChatFlagSelectorComponent extends AnswerSheet<{ testID: string }, Flag | null, Flag | null> {
  protected override look() {
    return { snapPoints: [170], label: texts.chat_flag_filter, enableContentPanning: true, testID: this.props.testID };
  }

  /**
   * The choice is compared strictly, so callers pass null and not undefined when there is no flag;
   * otherwise no choice would carry the check.
   */
  protected override content(chosen: Flag | null) {
    return (
      <View>
        <Text style={this.styles.title_text} accessibilityRole="header">
          {texts.chat_flag_filter}
        </Text>
        <View style={this.styles.flags}>
          {FLAGS.map(flag => {
            const { icon, color } = getFlagAttributes(flag);
            // Stands in for null in the key, the testID and the name of the text. A new flag
            // therefore also needs a text under chat_flag_ and its value.
            const name = flag ?? 'none';
            return (
              <Touchable
                key={name}
                style={this.styles.flag}
                aria-pressed={flag === chosen}
                onPress={() => this.answer(flag)}
                testID={`${this.props.testID}-${name}`}
              >
                <Icon name={icon} size={36} color={color} />
                {flag === chosen && (
                  <View style={this.styles.chosen}>
                    <Icon name="check-circle" size={20} color={this.colors.positive} />
                  </View>
                )}
                <Text style={this.styles.flag_text} numberOfLines={1}>
                  {texts[`chat_flag_${name}`]}
                </Text>
              </Touchable>
            );
          })}
        </View>
      </View>
    );
  }
}

export default withAppearance(ChatFlagSelectorComponent, styles);
