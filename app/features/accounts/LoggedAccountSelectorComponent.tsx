/*
 * A sheet that offers the signed-in user, her businesses and, on request, her colleagues. The
 * accounts getter feeds both look, which sizes the sheet, and content, which draws the rows, so
 * the two count alike. A tap answers with the User or Business itself, and present sends it to the
 * matching callback by its class.
 */
import { Text } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { ProfessionalType, User } from '@/models/accounts/User';
import { type Business, BusinessType } from '@/models/business/Business';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import AccountGenericComponent, { type Account } from '@/ui/lists/AccountGenericComponent';
import { RowList } from '@/ui/lists/RowList';

interface SelectorProps {
  title: string;
  /** Offers the colleagues too. */
  showProfessionals?: boolean;
  onPressUser(user: User): void;
  onPressBusiness(business: Business): void;
}

/**
 * Used for the title's style and for the sheet's height, so a change here keeps the two in step.
 */
const TITLE = 56;
/**
 * Multiplied by the number of accounts in look, so it has to match the height that a row really
 * takes.
 */
const ROW = 78;

const styles = (colors: Palette) => ({
  title_text: {
    height: TITLE,
    paddingHorizontal: 24,
    fontFamily: FontFamily.special_bold,
    fontSize: 20,
    color: colors.primaryText,
  },
  list: { flex: 1 },
});

const looksOf = (account: User | Business) => ({
  image: account.getImage(),
  initials: account.getImage() ? null : account.getInitials(),
});
/**
 * Without a business the answer is BUSINESS_MEMBER, as only the type TEAM gives the other one.
 */
const memberOf = (business: Business | null) =>
  business?.type === BusinessType.TEAM ? ProfessionalType.TEAM_MEMBER : ProfessionalType.BUSINESS_MEMBER;
/**
 * Compared by id, so another object for the same person still counts as her.
 */
const isMe = ({ id }: User) => id === ApplicationManager.getInstance().getUser()?.id;

/**
 * A colleague's kind comes from the current business, whereas a business row takes its kind from
 * itself.
 */
const describe = (account: User | Business): Account =>
  account instanceof User
    ? {
        ...looksOf(account),
        name: account.getFullName(),
        type: isMe(account) ? ProfessionalType.INDEPENDENT : memberOf(ApplicationManager.getInstance().getBusiness()),
        businessId: null,
      }
    : {
        ...looksOf(account),
        name: account.name ?? '',
        type: memberOf(account),
        businessId: account.id,
      };

/** Whose figures, hours or money a screen is about: one's own, those of a business, or a colleague's. */
class LoggedAccountSelectorComponent extends AnswerSheet<SelectorProps, void, User | Business> {
  override present() {
    const { onPressUser, onPressBusiness } = this.props;
    super.present(undefined, chosen => (chosen instanceof User ? onPressUser(chosen) : onPressBusiness(chosen)));
  }

  private get accounts(): (User | Business)[] {
    const application = ApplicationManager.getInstance();
    const user = application.getUser();
    // With nobody signed in the sheet has a title and no rows.
    if (!user) return [];
    const colleagues = this.props.showProfessionals ? application.getProfessionalUsers() : [];
    // The user stands first, so she is taken out of the colleagues; otherwise she would appear
    // twice.
    return [user, ...(user.businesses ?? []), ...colleagues.filter(({ id }) => id !== user.id)];
  }

  protected override look() {
    // For the user and two businesses the height is 28 + 56 + 78 * 3 + 24 = 342.
    return { snapPoints: [28 + TITLE + ROW * this.accounts.length + 24], label: this.props.title, testID: 'account' };
  }

  protected override content() {
    const rows = this.accounts.map(
      (account, place) =>
        new AccountGenericComponent({
          account: describe(account),
          // Answers with the account itself and not its description, since present relies on
          // instanceof.
          onPress: () => this.answer(account),
          testID: `account-${place + 1}`,
        }),
    );
    return (
      <>
        <Text style={this.styles.title_text} numberOfLines={1} accessibilityRole="header">
          {this.props.title}
        </Text>
        <RowList rows={rows} style={this.styles.list} />
      </>
    );
  }
}

export default withAppearance(LoggedAccountSelectorComponent, styles);
