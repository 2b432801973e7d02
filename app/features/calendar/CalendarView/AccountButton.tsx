/*
 * Draws the account whose calendar is on show as something to press. A wide layout gets a card
 * with a border towards the period beside it, a narrow one just the avatar and an icon. Both call
 * the same onPress.
 */
import AccountCardComponent from '@/features/accounts/AccountCardComponent';
import type { Palette } from '@/foundation/palette';
import { calendar } from '@/foundation/texts/calendar';
import { textsOf } from '@/foundation/texts/Localization';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { Touchable } from '@/ui/controls/Touchable';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import { Icon } from '@/ui/parts/Icon';
import type { Account } from './CalendarData';

const texts = textsOf(calendar);

interface AccountButtonProps {
  account: Account;
  onPress: () => void;
}

const styles = (colors: Palette) => ({
  narrow: { height: 60, flexDirection: 'row', alignItems: 'center', gap: 4, paddingLeft: 24, paddingRight: 4 },
  wide: { width: 320, borderRightWidth: 1, borderRightColor: colors.borderContent },
});

/** Whose calendar it is, and the way to another one. */
class AccountButton extends BaseComponent<AccountButtonProps> {
  override render() {
    const { account, onPress } = this.props;
    // Shared by both layouts, so a test finds the button whatever the width.
    const testID = 'calendar-view-summary-account';
    if (this.wide)
      return <AccountCardComponent account={account} onPress={onPress} style={this.styles.wide} testID={testID} />;
    // Neither the avatar nor the icon says what pressing does, so the label has to tell it to
    // screen readers.
    return (
      <Touchable style={this.styles.narrow} accessibilityLabel={texts.calendar_whose} onPress={onPress} testID={testID}>
        <AvatarComponent size={36} source={account.getImage()} initials={account.getInitials() ?? undefined} />
        <Icon name="menu-swap" size={18} color={this.colors.iconMuted} />
      </Touchable>
    );
  }
}

export default withAppearance(AccountButton, styles);
