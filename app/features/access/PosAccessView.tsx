/*
 * Lists the active sellers of the device's business and leads the one who taps her row on to a PIN
 * screen. Mounting, reopening the app and pulling the list down all go through loadData, which
 * fills businessUsers in the state for renderMembers to draw. A tap goes through handleOnPressUser
 * to enter, which either navigates or presents a dialog that says why it can't. A member known to
 * have no PIN is looked up again before enter decides, so a stale list doesn't send her the wrong
 * way.
 */
import { RefreshControl, ScrollView, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { TeamApi } from '@/api/team';
import { getPrettyRole } from '@/foundation/captions/teamAttributes';
import { EventType } from '@/foundation/EventManager';
import { hasManagerRights } from '@/foundation/permissions';
import { textsOf } from '@/foundation/texts/Localization';
import { pin } from '@/foundation/texts/pin';
import { pos } from '@/foundation/texts/pos';
import { ProfessionalType } from '@/models/accounts/User';
import { type BusinessUser, BusinessUserStatus } from '@/models/team/BusinessUser';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import LinkButtonComponent from '@/ui/controls/LinkButtonComponent';
import AccountGenericComponent, { type Account } from '@/ui/lists/AccountGenericComponent';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import Panel from '@/ui/parts/Panel';
import { AccessScreen, businessOfDevice } from './AccessScreen';

const texts = textsOf(pin, pos);

/**
 * Picture and initials exclude each other: with an image the initials are null, and without one
 * they take its place. A member with no user attached gets null for both and an empty name. The
 * name of a custom role wins over the caption of the built-in one.
 */
export const accountOf = ({ user, customRole, role }: BusinessUser): Account => ({
  image: user?.getImage() ?? null,
  initials: user?.getImage() ? null : (user?.getInitials() ?? null),
  name: user?.getFullName() ?? '',
  type: ProfessionalType.BUSINESS_MEMBER,
  role: customRole?.name ?? getPrettyRole(role),
  businessId: null,
});

interface State {
  businessUsers: BusinessUser[];
  /**
   * Tells a list that has not arrived from one that arrived empty. Both hold an empty array, but
   * only the second may show the card that says there are no accounts.
   */
  hasLoadedOnce: boolean;
  refreshing: boolean;
}

/** A till that waits: whoever works at it next finds herself in the list. */
class PosAccessView extends AccessScreen<ScreenProps, State> {
  override state: State = { businessUsers: [], hasLoadedOnce: false, refreshing: false };

  override componentDidMount() {
    this.loadData();
    // Somebody new may have joined while it slept.
    this.listen(EventType.APPLICATION_OPENNED, () => this.loadData());
  }

  /**
   * The flag is true only for a pull by hand. Loads on mounting and on reopening use the default
   * false, so they renew the list without the spinner.
   */
  loadData = async (refreshing = false) => {
    this.setState({ refreshing });
    // The list and hasLoadedOnce are set in one call, so no render sees the flag raised while the
    // old empty array is still there.
    await this.load('PosAccessView/loadData', this.retrieveSellers, businessUsers =>
      this.setState({ businessUsers, hasLoadedOnce: true }),
    );
    this.setState({ refreshing: false });
  };

  /**
   * Serves the ordinary load as well as the second look after a tap, so both apply the same
   * filter.
   */
  private retrieveSellers = async () => {
    const members = await ConnectionManager.getInstance(TeamApi).retrieveBusinessUsers(await businessOfDevice());
    // The strict comparison leaves out members whose seller flag is missing or null, not just
    // those where it is false.
    return members.filter(({ seller, status }) => seller === true && status === BusinessUserStatus.ACTIVE);
  };

  handleOnPressUser = (pressed: BusinessUser) => {
    // Only an explicit false takes the longer way. True, null and undefined enter at once, and
    // because enter makes the same comparison, an unknown value leads to USER_PIN and not to the
    // creation of a PIN.
    if (pressed.hasPin !== false) return this.enter(pressed);
    // She may have got one on another device since.
    return this.act('PosAccessView/handleOnPressUser', this.retrieveSellers, businessUsers => {
      this.setState({ businessUsers });
      // The pressed object comes from the old list, so the one with the same id in the new list is
      // passed on, with its current hasPin. If she is no longer an active seller nothing opens,
      // and the renewed list no longer shows her.
      const member = businessUsers.find(({ id }) => id === pressed.id);
      if (member) return this.enter(member);
    });
  };

  private enter(businessUser: BusinessUser) {
    // A member who has a PIN passes both checks below, whatever her role. One without a PIN stops
    // at the first if she has manager rights, even where the device has a settings passcode.
    const isNew = businessUser.hasPin === false;
    // Anybody who stands here could choose one for her.
    if (isNew && hasManagerRights(businessUser.role))
      return this.dialogComponent.current?.present({ title: texts.pin_of_manager });
    // A new one takes the passcode.
    if (isNew && !ApplicationManager.getInstance().hasSettingsPasscode())
      return this.dialogComponent.current?.present({ title: texts.pin_ask_manager });
    // For example, a seller with hasPin false and no manager rights, on a device with a settings
    // passcode, goes to USER_PIN_CREATE; with hasPin true she goes to USER_PIN.
    return navigate(this.props.navigation, isNew ? Screens.USER_PIN_CREATE : Screens.USER_PIN, {
      businessUserSerialized: businessUser.getSerialized(),
    });
  }

  handleOnPressClose = () => this.askForSignOut();

  /** Whoever signs in next uses the device for something else, unless that takes a passcode. */
  protected override signOut() {
    const application = ApplicationManager.getInstance();
    return application.isSettingsPasscodeRequired() ? application.logout() : application.logoutOfRole();
  }

  renderMembers() {
    const { businessUsers, hasLoadedOnce, refreshing } = this.state;
    const onRefresh = () => this.loadData(true);
    // Until the first list has arrived this is skipped and an empty scroll view is drawn, so the
    // card doesn't flash up while loading.
    if (hasLoadedOnce && !businessUsers.length) {
      return (
        <InfoCardComponent
          icon="account-group-outline"
          title={texts.pos_no_accounts_title}
          subtitle={texts.pos_no_accounts_subtitle}
          onRefresh={onRefresh}
          refreshing={refreshing}
          testID="pos-access-control-2"
        />
      );
    }
    return (
      <ScrollView
        style={this.theme.flex_1}
        bounces={false}
        refreshControl={<RefreshControl refreshing={refreshing} onRefresh={onRefresh} />}
      >
        {businessUsers.length > 0 && (
          <View style={[this.theme.tablet_center, { paddingTop: 12 }]}>
            <Panel lines>
              {businessUsers.map(businessUser => (
                <AccountGenericComponent
                  key={businessUser.id}
                  account={accountOf(businessUser)}
                  onPress={() => this.handleOnPressUser(businessUser)}
                  testID="pos-access-control-3"
                />
              ))}
            </Panel>
          </View>
        )}
      </ScrollView>
    );
  }

  override render() {
    return this.frame(
      { title: texts.pos_account, testIDPrefix: 'pos-access-close-1' },
      <>
        {this.renderMembers()}
        <LinkButtonComponent
          title={texts.pos_close_system}
          onPress={this.handleOnPressClose}
          style={{ alignSelf: 'center', marginVertical: 16 }}
          testID="pos-access-close"
        />
      </>,
    );
  }
}

export default withAppearance(PosAccessView);
