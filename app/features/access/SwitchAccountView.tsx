/*
 * Lets the signed-in user choose between being a customer and working, for one of her businesses
 * or on her own. The rows are Account objects built from the user and her businesses, and the
 * getter current tells which of them is selected. A tap hands its Account to switchTo, which reads
 * only type and businessId from it and changes the mode, the default business and the session in
 * that order. An event then has the navigation refreshed.
 */
import { ScrollView, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { supportButton } from '@/features/chats/supportButton';
import { EventManager, EventType } from '@/foundation/EventManager';
import { account as accountTexts } from '@/foundation/texts/account';
import { textsOf } from '@/foundation/texts/Localization';
import { ApplicationMode } from '@/models/accounts/ApplicationMode';
import { ProfessionalType, type User } from '@/models/accounts/User';
import { type Business, BusinessType } from '@/models/business/Business';
import { BusinessUserStatus } from '@/models/team/BusinessUser';
import { canBeCustomer } from '@/shell/navigation/canBeCustomer';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent } from '@/ui/base/ScreenComponent';
import SectionHeaderComponent from '@/ui/headers/SectionHeaderComponent';
import AccountGenericComponent, { type Account } from '@/ui/lists/AccountGenericComponent';
import Panel from '@/ui/parts/Panel';

const texts = textsOf(accountTexts);
/**
 * A function and not a constant, so the manager is asked for at each use and not while the module
 * loads.
 */
const application = () => ApplicationManager.getInstance();

/** Somebody's account as a customer has none of the professional kinds. */
const CONSUMER = 'consumer';

/**
 * The e-mail stands in through || because a missing name may be an empty string, which ?? would
 * let through. With neither, the name is empty.
 */
const accountOfUser = (user: User, type: string): Account => ({
  image: user.getImage(),
  initials: user.getImage() ? null : user.getInitials(),
  name: user.getFullName() || (user.email ?? ''),
  type,
  businessId: null,
});
/**
 * The id travels with the row, since switchTo later makes it the default business.
 */
const accountOfBusiness = (business: Business): Account => ({
  image: business.getImage(),
  initials: business.getImage() ? null : business.getInitials(),
  name: business.name ?? '',
  type: business.type === BusinessType.TEAM ? ProfessionalType.TEAM_MEMBER : ProfessionalType.BUSINESS_MEMBER,
  businessId: business.id,
});

/** The businesses she works for; whoever works for none is her own. */
function professionalAccounts(user: User): Account[] {
  // A business where she has no membership gives undefined here, so it drops out just like one
  // where her status is something other than ACTIVE.
  const works = ({ id }: Business) => user.getBusinessUser(id)?.status === BusinessUserStatus.ACTIVE;
  const businesses = (user.businesses ?? []).filter(works).map(accountOfBusiness);
  // With two businesses and an active membership in one, a single business row results. With none
  // active, the result is one INDEPENDENT row whose businessId is null, so the list is never
  // empty.
  return businesses.length ? businesses : [accountOfUser(user, ProfessionalType.INDEPENDENT)];
}

/** For whom the person works now, or whether she is a customer herself. */
class SwitchAccountView extends ScreenComponent {
  /** All or nothing: what is sold next must not go to a business whose name is not on the screen. */
  private switchTo = async ({ type, businessId }: Account) => {
    // Both are read before anything changes, as the catch below needs the old values to put them
    // back.
    const [mode, business] = [application().getApplicationMode(), application().getBusiness()?.id];
    // Without a network the device remembers enough for the business that it was left with, and for no other one.
    await ConnectionManager.getInstance().retrieveUserExtended(null, businessId);
    // The retrieval stands before the try on purpose: when it fails, neither mode nor business has
    // been touched and there is nothing to restore.
    try {
      await application().setApplicationMode(
        type === CONSUMER ? ApplicationMode.CUSTOMER : ApplicationMode.PROFESSIONAL,
      );
      await application().setDefaultBusinessId(businessId);
      // Comes after both settings, so that the session starts with the new mode and business
      // already in place.
      await application().initializeSession();
    } catch (failure) {
      await application().setApplicationMode(mode);
      await application().setDefaultBusinessId(business);
      // Thrown again after the restoring, so the caller gets a rejected promise and not what looks
      // like a finished switch.
      throw failure;
    }
  };

  handleOnPressAccount = (account: Account) =>
    this.act(
      'SwitchAccountView/handleOnPressAccount',
      () => this.switchTo(account),
      () => EventManager.getInstance().dispatchEvent(EventType.NAVIGATION_STATE_REFRESHED),
    );

  /**
   * Both the business and the customer side must match for a row to be selected, because the
   * customer row and the INDEPENDENT row both have a null businessId. Someone working for business
   * 7 sees only row 7 marked. With no business set, the mode alone decides between the customer
   * row and the INDEPENDENT one.
   */
  renderAccounts(accounts: Account[], testID: string) {
    const { type, businessId } = this.current;
    return (
      <Panel lines>
        {accounts.map(account => (
          <AccountGenericComponent
            key={`${account.type} ${account.businessId}`}
            account={account}
            selected={account.businessId === businessId && (account.type === CONSUMER) === (type === CONSUMER)}
            onPress={this.handleOnPressAccount}
            testID={testID}
          />
        ))}
      </Panel>
    );
  }

  /**
   * A null type stands for any professional kind, as the rows only compare it with CONSUMER. The
   * missing business is turned into null because the rows hold null, and undefined would not be
   * strictly equal to it.
   */
  private get current() {
    const type = application().isApplicationModeProfessional() ? null : CONSUMER;
    return { type, businessId: application().getBusiness()?.id ?? null };
  }

  override render() {
    // With nobody signed in, the frame is drawn around an empty scroll view.
    const user = application().getUser();
    return this.frame(
      {
        title: texts.account_selector,
        rightButton: supportButton(this.props.navigation),
        testIDPrefix: 'account-selector-control-1',
        backTestID: 'account-selector-back',
      },
      <ScrollView bounces={false}>
        {user && (
          <View style={[this.theme.tablet_center, this.theme.pb24]}>
            {canBeCustomer() && (
              <>
                <SectionHeaderComponent
                  title={texts.account_client_title}
                  subtitle={texts.account_client_text}
                  style={this.theme.mh24}
                />
                {this.renderAccounts([accountOfUser(user, CONSUMER)], 'account-selector-account')}
              </>
            )}
            <SectionHeaderComponent
              title={texts.account_professional_title}
              subtitle={texts.account_professional_text}
              style={[this.theme.mh24, canBeCustomer() && { marginTop: 8 }]}
            />
            {this.renderAccounts(professionalAccounts(user), 'account-selector-account-3')}
          </View>
        )}
      </ScrollView>,
    );
  }
}

export default withAppearance(SwitchAccountView);
