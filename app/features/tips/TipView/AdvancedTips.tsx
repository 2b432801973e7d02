/*
 * Lists the people who can get a tip, with a row for the team above them where `team` is not null,
 * and shows at the end of a row what was given so far. It keeps no state of its own: gifts and
 * focus come in as props, and a press goes out through `onPress` as a person's id or 'team'. What
 * is seen therefore changes when the owner, TipView, hands in new gifts or another focus. The row
 * of the team and those of the people share `renderEnd`, so both show a gift in the same way.
 */
import { Text, View } from 'react-native';
import { formatAmount } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { tipping } from '@/foundation/texts/tips/tipping';
import type { User } from '@/models/accounts/User';
import type { Currency } from '@/models/places/Currency';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import PersonRow from '@/ui/lists/PersonRow';
import { Icon } from '@/ui/parts/Icon';
import Section from '@/ui/parts/Section';
import type { Gift, Gifts } from '../tipShares';

const texts = textsOf(tipping);

/** A person by her id, or the team. */
export type Receiver = number | 'team';

interface AdvancedTipsProps {
  users: readonly User[];
  /** The name of the team; null where it gets nothing as a whole. */
  team: string | null;
  /**
   * The gifts of the people stand under `people` by their id, that of the team under `team`.
   */
  gifts: Gifts;
  /** Who gets what is pressed beside the list. */
  focus: Receiver | null;
  /** The signed-in person. */
  selfId: number | null;
  currency: Currency | null;
  /**
   * Choosing an amount is left to the owner; a row tells no more than who was pressed.
   */
  onPress: (receiver: Receiver) => void;
}

const styles = (colors: Palette) => ({
  text: {
    paddingHorizontal: 24,
    paddingBottom: 12,
    fontFamily: FontFamily.regular,
    fontSize: 15,
    color: colors.secondaryText,
  },
  given: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  amount_text: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  focused: { backgroundColor: colors.primaryContent },
});

/** Everybody who can get a tip, each with her own. */
class AdvancedTips extends BaseComponent<AdvancedTipsProps> {
  /**
   * A gift goes before the focus: somebody who is marked and has a gift shows her amount with a
   * pencil, not the check. A person without an entry gives undefined, and either that or null
   * leads to the icon. A gift is an object, so one with the amount 0 still shows its amount.
   */
  private renderEnd(gift: Gift | null | undefined, isFocused: boolean) {
    if (!gift)
      return (
        <Icon name={isFocused ? 'check' : 'plus'} color={isFocused ? this.colors.positive : this.colors.iconMuted} />
      );
    return (
      <View style={this.styles.given}>
        <Text style={this.styles.amount_text}>{formatAmount(this.props.currency, gift.amount)}</Text>
        <Icon name="pencil-outline" size={20} color={this.colors.iconSecondary} />
      </View>
    );
  }

  /**
   * An arrow function, because `map` calls it without the instance and it needs `this` for props
   * and styles.
   */
  private renderPerson = (user: User) => {
    const { gifts, focus, selfId, onPress } = this.props;
    const name = user.getDisplayName();
    const isFocused = user.id === focus;
    return (
      <PersonRow
        key={user.id}
        name={user.id === selfId ? `${name} (${texts.word_me})` : name}
        text={user.getJoinedDate()}
        picture={user.getDisplayImage()}
        initials={user.getInitials()}
        onPress={() => onPress(user.id!)}
        style={isFocused && this.styles.focused}
        testID={`tip-advance-person-${user.id}`}
      >
        {this.renderEnd(gifts.people[user.id!], isFocused)}
      </PersonRow>
    );
  };

  override render() {
    const { users, team, gifts, focus, onPress } = this.props;
    return (
      <Section title={texts.tip_choose}>
        {team !== null && (
          <PersonRow
            name={team}
            text={texts.tip_shared}
            placeholderIcon="storefront-outline"
            onPress={() => onPress('team')}
            style={focus === 'team' && this.styles.focused}
            testID="tip-advance-business"
          >
            {this.renderEnd(gifts.team, focus === 'team')}
          </PersonRow>
        )}
        {users.map(this.renderPerson)}
      </Section>
    );
  }
}

export default withAppearance(AdvancedTips, styles);
