/*
 * Shows the settings that decide what this device is for, and changes its role. On mounting, it
 * fetches the entity options and the record for printing for others; the rows are then built from
 * this state and from what ApplicationManager knows at that moment. A role is confirmed in a
 * dialog first, after which the device either gets a new ApplicationFocus or goes to the screen
 * that makes its record. The cashier and operation roles look for usable PINs before they even
 * ask, because a device without them would shut its team out.
 */
import { StackActions } from '@react-navigation/native';
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { EntityOptionsApi } from '@/api/entityOptions';
import { TeamApi } from '@/api/team';
import { ProxyDeviceManager } from '@/features/printing/ProxyDeviceManager';
import { canWorkAs, describeStation } from '@/features/workstations/stationTypes';
import { EventManager, EventType } from '@/foundation/EventManager';
import { hasManagerRights } from '@/foundation/permissions';
import { session } from '@/foundation/session';
import { device } from '@/foundation/texts/device';
import { textsOf } from '@/foundation/texts/Localization';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import type { EntityOption } from '@/models/accounts/EntityOption';
import { EntityOptionReference } from '@/models/accounts/EntityOption';
import { type BusinessUser, BusinessUserStatus } from '@/models/team/BusinessUser';
import { WorkstationType } from '@/models/workstations/Workstation';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { type SettingLink, type SettingSection, SettingsPage } from '@/ui/archetypes/SettingsPage';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import { businessOfDevice } from './AccessScreen';
import PasscodeInputSelectorComponent from './PasscodeInputSelectorComponent';

const texts = textsOf(device);

/** Each has the name `device_mode_<id>`, and a question before the device becomes it. */
type RoleId =
  | 'cashier'
  | 'operation'
  | 'lite'
  | 'payment'
  | 'customer_display'
  | `workstation_${'kitchen' | 'status' | 'kiosk' | 'tunnel'}`;

/** The roles that begin with a record of the device, which their screen makes. */
const withRecord: { id: RoleId; icon: string; screen: Screens; workstationType?: WorkstationType }[] = [
  { id: 'payment', icon: 'credit-card-outline', screen: Screens.PAYMENT_DEVICE_DETAIL },
  { id: 'customer_display', icon: 'monitor', screen: Screens.CUSTOMER_DISPLAY_DETAIL },
  ...(
    [
      ['workstation_kitchen', WorkstationType.KITCHEN_DISPLAY],
      ['workstation_status', WorkstationType.STATUS_DISPLAY],
      ['workstation_kiosk', WorkstationType.KIOSK_DISPLAY],
      ['workstation_tunnel', WorkstationType.TUNNEL_DISPLAY],
    ] as const
  ).map(([id, workstationType]) => ({
    id,
    icon: describeStation(workstationType).icon,
    screen: Screens.WORKSTATION_DETAIL,
    workstationType,
  })),
];

/**
 * State beside that of SettingsPage. Whether a passcode exists or is required is not kept here but
 * read from ApplicationManager on each render.
 */
interface Extra {
  /** What the server holds of the passcode. Until it is known, the switch could replace one. */
  options: EntityOption | null;
  /**
   * Starts as true and ends with the first successful load, later also covering the time of a
   * change.
   */
  loadingPasscodeRequired: boolean;
  /** The name under which this device prints for others; null if it does not. */
  proxyName: string | null;
  proxyDeviceLoading: boolean;
}

/** Makes this device a till, a launcher for the team, or whatever else the business needs. */
class DeviceModeSettingsView extends SettingsPage<never, ScreenProps & { embedded?: boolean }, Extra> {
  /**
   * The passcode dialog is rendered next to the page and opened through this ref.
   */
  private passcode = React.createRef<InstanceType<typeof PasscodeInputSelectorComponent>>();

  about() {
    return { name: 'DeviceModeSettingsView', title: texts.device_mode, testID: 'device-mode' };
  }

  protected override extra(): Extra {
    return { options: null, loadingPasscodeRequired: true, proxyName: null, proxyDeviceLoading: false };
  }

  override componentDidMount() {
    this.loadData();
    this.loadProxy();
    // Printing for others can be changed outside this view, so the event reads the record again.
    this.listen(EventType.PROXY_DEVICE_CHANGED, this.loadProxy);
  }

  loadData = () =>
    this.load(
      'DeviceModeSettingsView.loadData',
      async () => {
        // Without an owner, the options are asked for with null for both ids.
        const owner = session().getOwner();
        return ConnectionManager.getInstance(EntityOptionsApi).retrieveEntityOptions(
          owner?.userId ?? null,
          owner?.businessId ?? null,
        );
      },
      options => {
        const owner = session().getOwner();
        // Must come before setState: the render that follows reads the passcode from
        // ApplicationManager, and would otherwise show the old state.
        if (owner) ApplicationManager.getInstance().applyEntityOptionsLocally(owner.userId, owner.businessId, options);
        this.setState({ options, loadingPasscodeRequired: false });
      },
    );

  // The passcode ---------------------------------------------------------------------------------------------------------

  handleOnPasscodeRequiredChange = async (required: boolean) => {
    const application = ApplicationManager.getInstance();
    const owner = session().getOwner();
    if (!owner) return;
    // There is nothing to require yet, so the dialog for a new passcode opens and no option is
    // changed. Switching off, or on with an existing passcode, goes on below.
    if (required && !application.hasSettingsPasscode()) {
      this.handleOnPressNewPasscode();
      return;
    }
    this.setState({ loadingPasscodeRequired: true });
    await this.act('DeviceModeSettingsView.handleOnPasscodeRequiredChange', () =>
      application.updateEntityOption(
        owner.userId,
        owner.businessId,
        EntityOptionReference.SETTINGS_PASSCODE_REQUIRED,
        required,
      ),
    );
    // Also draws the switch anew, whose position comes from ApplicationManager and not from the
    // state.
    this.setState({ loadingPasscodeRequired: false });
  };

  /**
   * The passcode is no part of the state, so the view is told to render again; otherwise the row
   * for changing the passcode would not appear.
   */
  handleOnPressNewPasscode = () => this.passcode.current?.present({ mode: 'create' }, () => this.forceUpdate());

  // Printing for others --------------------------------------------------------------------------------------------------

  private loadProxy = async () => {
    const record = await ApplicationManager.getInstance().getProxyDevice();
    // A record counts only with an id. If it has no name, proxyName is an empty string and not
    // null, because null is what shows the switch as off.
    this.setState({ proxyName: record?.id ? (record.name ?? '') : null });
  };

  handleOnProxyDeviceChange = async (wanted: boolean) => {
    // Switching on needs details, so it only opens their screen. The switch does not move by
    // itself: proxyName changes nowhere but in loadProxy.
    if (wanted) return navigate(this.props.navigation, Screens.PROXY_DEVICE_SETTINGS, {});
    this.setState({ proxyDeviceLoading: true });
    await this.act('DeviceModeSettingsView.handleOnProxyDeviceChange', () =>
      ProxyDeviceManager.getInstance().disable(),
    );
    // Reads the record again instead of assuming that it is gone, so the switch shows what is
    // really stored.
    await this.loadProxy();
    this.setState({ proxyDeviceLoading: false });
  };

  // The role -------------------------------------------------------------------------------------------------------------

  private ask = (id: RoleId, become: () => unknown) =>
    this.dialogComponent.current?.present({
      title: texts[`device_mode_${id}_confirm`],
      buttonPositiveTitle: texts.device_mode_change,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: become,
    });

  /**
   * Builds the row of a role from its id. A new RoleId needs three texts: the title, one ending in
   * _text for this subtitle and one ending in _confirm for the question in ask.
   */
  private role = (id: RoleId, icon: string, open: () => unknown): SettingLink => ({
    title: texts[`device_mode_${id}`],
    subtitle: texts.getString(`device_mode_${id}_text`),
    icon,
    open,
  });

  /**
   * Returns a function, so that the focus changes when the dialog's button is pressed and not
   * while the dialog is being prepared.
   */
  private become = (focus: ApplicationFocus) => () =>
    this.act('DeviceModeSettingsView.become', () => ApplicationManager.getInstance().setApplicationFocus(focus));

  /**
   * The flag chooses between the two kinds of PIN: false for the till, true for operation.
   */
  private openPins = (operation: boolean) => () =>
    navigate(this.props.navigation, Screens.USER_PIN_LIST, { operation });

  /**
   * Takes the place of the question in ask. The positive button leads to the list where the
   * missing PINs can be set, so the role has to be chosen again afterwards.
   */
  private refuseWithoutPins = (title: string, operation: boolean) =>
    this.dialogComponent.current?.present({
      title,
      buttonPositiveTitle: texts.device_mode_set_pins,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: this.openPins(operation),
    });

  handleOnLiteMode = () =>
    this.act('DeviceModeSettingsView.handleOnLiteMode', async () => {
      // Awaited first: if the change fails, the screens stay open and no event is sent.
      await ApplicationManager.getInstance().setApplicationFocus(ApplicationFocus.LITE);
      // These settings belong to the simple till, too, and would stay open in it.
      this.props.navigation.dispatch(StackActions.popToTop());
      // Sent last, when the new focus is in force and the stack is back at its first screen.
      EventManager.getInstance().dispatchEvent(EventType.NAVIGATION_STATE_REFRESHED);
    });

  private membersOfDevice = async () => {
    // PINs open only devices that the cloud knows, and this one may be a minute old.
    await ConnectionManager.getInstance().syncDevicePreferences();
    // Read from the device's preferences and not from the session. If it is null, no request for
    // the team is made and the list is empty.
    const businessId = await businessOfDevice();
    const members = businessId
      ? await ConnectionManager.getInstance(TeamApi).anew().retrieveBusinessUsers(businessId)
      : [];
    // Only active members count, so the PIN of somebody who has left or not yet joined does not
    // open the way to a role.
    return members.filter(({ status }) => status === BusinessUserStatus.ACTIVE);
  };

  handleOnCashierMode = () =>
    this.act('DeviceModeSettingsView.handleOnCashierMode', async () => {
      // Only an explicit true makes a seller; a missing value counts as no.
      const sellers = (await this.membersOfDevice()).filter(({ seller }) => seller === true);
      // At the till itself, those who manage nothing choose one with the passcode.
      const hasPasscode = ApplicationManager.getInstance().hasSettingsPasscode();
      // With a passcode on the device, a seller without a PIN passes if the role has no manager
      // rights, but a manager without one does not. Without a passcode, only those with a PIN
      // pass.
      const mayEnter = ({ hasPin, role }: BusinessUser) => hasPin === true || (hasPasscode && !hasManagerRights(role));
      // Three outcomes: without sellers there is just a message, since PINs would not help; with
      // sellers of whom none may enter, the list of PINs is offered; one who may enter is enough
      // for the question.
      if (!sellers.length)
        this.dialogComponent.current?.present({ title: texts.device_mode_cashier_no_sellers_dialog });
      else if (!sellers.some(mayEnter)) this.refuseWithoutPins(texts.device_mode_cashier_no_pin, false);
      else this.ask('cashier', this.become(ApplicationFocus.POS));
    });

  handleOnOperationMode = () =>
    this.act('DeviceModeSettingsView.handleOnOperationMode', async () => {
      const members = await this.membersOfDevice();
      // Both must hold for the same person. A manager without an operation PIN and a colleague
      // with one but without manager rights do not suffice together.
      if (members.some(({ hasOperationPin, role }) => hasOperationPin === true && hasManagerRights(role)))
        this.ask('operation', this.become(ApplicationFocus.OPERATION));
      else this.refuseWithoutPins(texts.device_mode_operation_no_manager_pin, true);
    });

  // What is seen ---------------------------------------------------------------------------------------------------------

  /** The simple till is for shops of which the Spanish tax office hears. Whoever has not registered yet is led there first. */
  private mayRegister() {
    // True at once for those who are ready or have put the setup off; country and role are looked
    // at only for the others.
    const application = ApplicationManager.getInstance();
    if (application.isLiteVerifactuReady() || application.isLiteVerifactuSetupDeferred()) return true;
    // Any gap on the way to the country gives undefined, which the comparison below treats as not
    // Spain.
    const country = application.getBusiness()?.businessDetail?.address?.country?.isoCode2;
    return country === 'es' && hasManagerRights(application.resolveEntity()?.role);
  }

  /**
   * Rows whose condition fails stay in the list as false. Roles with a record need a screen that
   * may be opened here; the workstations among them also need a business and a type that canWorkAs
   * accepts. The other screens get no workstationType.
   */
  private roles() {
    const application = ApplicationManager.getInstance();
    const hasLite = application.supportsLiteApp() && this.mayRegister();
    return [
      this.role('cashier', 'cash-register', this.handleOnCashierMode),
      this.role('operation', 'account-group-outline', this.handleOnOperationMode),
      hasLite && this.role('lite', 'cash-fast', () => this.ask('lite', this.handleOnLiteMode)),
      ...withRecord.map(
        ({ id, icon, screen, workstationType }) =>
          canOpen(screen) &&
          (!workstationType || (canWorkAs(workstationType) && !!application.getBusiness())) &&
          this.role(id, icon, () =>
            this.ask(id, () => navigate(this.props.navigation, screen, workstationType ? { workstationType } : {})),
          ),
      ),
    ];
  }

  /**
   * Built from the current values at each render, so a row appears or goes as soon as the view is
   * drawn again. The rows for PINs and for printing need a business; the passcode switch is there
   * without one.
   */
  sections(): SettingSection<never>[] {
    const application = ApplicationManager.getInstance();
    const { options, proxyName, proxyDeviceLoading } = this.state;
    // Until the options have arrived, the passcode switch gets no onChange and the row for
    // changing the passcode is left out.
    const known = !!options;
    return [
      { title: texts.device_mode_roles, rows: this.roles() },
      {
        title: texts.device_mode_security,
        rows: [
          !!application.getBusiness() && {
            title: texts.device_mode_till_pins,
            subtitle: texts.device_mode_till_pins_text,
            icon: 'dialpad',
            open: this.openPins(false),
          },
          !!application.getBusiness() && {
            title: texts.device_mode_operation_pins,
            subtitle: texts.device_mode_operation_pins_text,
            icon: 'dialpad',
            open: this.openPins(true),
          },
          <SwitchRowComponent
            key="passcode"
            title={texts.device_mode_passcode}
            subtitle={texts.device_mode_passcode_text}
            active={application.isSettingsPasscodeRequired()}
            loading={this.state.loadingPasscodeRequired}
            onChange={known ? this.handleOnPasscodeRequiredChange : undefined}
            testID="device-mode-passcode"
          />,
          known &&
            application.hasSettingsPasscode() && {
              title: texts.device_mode_passcode_change,
              icon: 'lock-outline',
              open: this.handleOnPressNewPasscode,
            },
        ],
      },
      {
        title: texts.device_mode_printing,
        rows: [
          !!application.getBusiness() && (
            <SwitchRowComponent
              key="proxy"
              title={texts.device_mode_proxy}
              subtitle={proxyName ?? texts.device_mode_proxy_text}
              active={proxyName !== null}
              loading={proxyDeviceLoading}
              onChange={this.handleOnProxyDeviceChange}
              testID="device-mode-proxy"
            />
          ),
        ],
      },
    ];
  }

  /**
   * Adds the passcode dialog beside the page, since the rows that SettingsPage draws have no place
   * for it.
   */
  override render() {
    return (
      <>
        {super.render()}
        <PasscodeInputSelectorComponent ref={this.passcode} />
      </>
    );
  }
}

export default withAppearance(DeviceModeSettingsView);
