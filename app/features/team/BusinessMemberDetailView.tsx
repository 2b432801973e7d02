/*
 * Shows one member of the team and, to whoever manages her, a form for her shares, role, shift and
 * PINs. The member arrives serialized in the route; this.record then holds her as last stored,
 * while this.state.draft holds what is being edited. refresh() brings both up to date after events
 * and on focus, and save() sends the draft together with a few values from the record. Rights and
 * the links to other pages follow the record, so they change once something is stored and not
 * while switches are being turned. Whether the member is the user herself decides how removal is
 * worded, which call it makes and where it leads.
 */
import { StackActions } from '@react-navigation/native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { FinanceApi } from '@/api/finance';
import { TeamApi } from '@/api/team';
import { financialPeriod } from '@/features/finance/financialPeriod';
import { ownerParams } from '@/features/schedules/scheduleOwner';
import { getPrettyRole } from '@/foundation/captions/teamAttributes';
import { EventAction, EventManager, EventType } from '@/foundation/EventManager';
import { formatAmount, formatPercent } from '@/foundation/format/money';
import { writePhone } from '@/foundation/format/phones';
import { error } from '@/foundation/logs/errors';
import type { Owner } from '@/foundation/session';
import { earnings } from '@/foundation/texts/earnings';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { page } from '@/foundation/texts/page';
import { payoutShare } from '@/foundation/texts/payoutShare';
import { schedule } from '@/foundation/texts/schedule';
import { team } from '@/foundation/texts/team';
import { toAmount } from '@/models/amounts';
import { ScheduleSegment } from '@/models/schedules/ScheduleSegment';
import { type BusinessRole, BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { type BusinessUser, BusinessUserRole, type BusinessUserSerialized } from '@/models/team/BusinessUser';
import type { Shift } from '@/models/team/Shift';
import { hasProfessionalLauncherPermission } from '@/shell/launcher/launcherPolicy';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import FactRow from '@/ui/lists/FactRow';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import LabelComponent from '@/ui/parts/LabelComponent';
import Section from '@/ui/parts/Section';
import { suits } from './BusinessRoleListSelectorComponent';
import BusinessRoleOptionComponent from './BusinessRoleOptionComponent';
import { isOwnMembership, managesMember, seesResultsOf } from './memberRights';
import ShiftOptionComponent from './ShiftOptionComponent';

const texts = textsOf(earnings, page, payoutShare, schedule, team);
/**
 * The instance is looked up at each call and not when the module loads.
 */
const api = () => ConnectionManager.getInstance(TeamApi);
const { ADMINISTRATOR, MANAGER, PROFESSIONAL } = BusinessUserRole;

/** What nobody has paid out to her yet, as finances count it, for those who see payouts. */
async function findOwed({ userId, businessId }: BusinessUser) {
  // Without this permission no request is sent. The empty string is also what comes back when
  // nothing is left to pay, so the caller handles both cases with one test.
  if (!hasProfessionalLauncherPermission(BusinessRolePermissionsEnum.LAUNCHER_FINANCIAL_ACCOUNTS)) return '';
  const [from, to] = financialPeriod();
  const finance = ConnectionManager.getInstance(FinanceApi);
  const people = await finance.listPayoutOverview(null, businessId, from, to);
  // Rows of other people and remainders of zero or less are dropped. With remainders of 40, 0 and
  // -5 for her, just the 40 is formatted; two positive rows, perhaps in different currencies, are
  // joined with a comma and not added up.
  return people
    .filter(person => person.userId === userId && person.remainder > 0)
    .map(({ currency, remainder }) => formatAmount(currency, remainder))
    .join(', ');
}

interface Params {
  /**
   * Navigation params are meant to be plain data, so the member travels serialized and begin()
   * turns her back into a model.
   */
  businessUserSerialized: BusinessUserSerialized;
}

/** Somebody of the team: how to reach her, what she takes part in and what she may do. */
class BusinessMemberDetailView extends RecordForm<BusinessUser, ScreenProps<Params>, { shifts: Shift[] }> {
  /**
   * Worked out once, when the page is constructed, so the record has to be readable by then.
   * refresh() replaces the record later but leaves this answer as it is.
   */
  private readonly isOwn = isOwnMembership(this.record);

  about() {
    return { name: 'BusinessMemberDetailView', title: texts.team_member, testID: 'business-member-detail' };
  }
  /**
   * The route has to carry a member. There is no fallback to a new one, since people are added on
   * another page.
   */
  begin() {
    return this.props.route.params!.businessUserSerialized.deserialize();
  }
  /**
   * Until the shifts have arrived the list is empty, so the shift field is given null even if
   * draft.shiftId is set. The id itself stays in the draft, and save() still sends it.
   */
  protected override extra() {
    return { shifts: [] as Shift[] };
  }
  /**
   * Asks about the stored record and not the draft, so turning the manager switch does not change
   * what the form allows before saving. The answer also decides whether fields() shows the
   * editable sections.
   */
  protected override canSave() {
    return managesMember(this.record);
  }

  override componentDidMount() {
    super.componentDidMount();
    this.listen(EventType.BUSINESS_USER_CHANGED, this.refresh);
    // Pages opened from here, such as those for PINs and payouts, may change the member, so she is
    // read again whenever this page regains focus. addListener returns the function that removes
    // the listener, and that is what is kept in releases.
    this.releases.add(this.props.navigation.addListener('focus', this.refresh));
    // Whoever may not edit never gets to the shift field, so the first load is spared.
    if (this.canSave()) this.loadShifts();
    this.listen(EventType.SHIFT_CHANGED, this.loadShifts);
  }

  /**
   * The member as she is stored now: a PIN or a role may have changed elsewhere, and whoever was added by hand gets
   * another user id once she has an account. A role that was not saved is dropped, unless somebody has chosen it while
   * the answer was on its way.
   */
  private refresh = async () => {
    // The membership id is what the answer is searched by. The user id would not do, because it
    // can change between two reads.
    const { businessId, id } = this.record;
    // Remembered before the request, to be compared with the draft after it. Say role A is shown
    // and B is stored: if the draft still holds A when the answer arrives, B replaces it; if
    // somebody has picked C meanwhile, C stays, provided it suits the member's role.
    const { customRole: shownRole } = this.state.draft;
    const isCurrent = this.turn('refresh');
    try {
      const members = await api().anew().retrieveBusinessUsers(businessId);
      const member = members.find(one => one.id === id);
      // Asked after the wait and before anything is written, so an answer that is no longer
      // current touches neither record nor draft. A member who is missing from the list leaves the
      // page as it was.
      if (!member || !isCurrent()) return;
      // Replaced before the draft changes, so that a render caused by the change reads both from
      // the same answer.
      this.record = member;
      const { hasPin, hasOperationPin, userId, user } = member;
      // The draft is read again here, because it may have been edited during the request. The
      // first reading above serves just for the comparison.
      const { customRole, role } = this.state.draft;
      const isChosen = customRole !== shownRole;
      // Other edits, such as the switches, the shift and the manager choice, are left alone. The
      // custom role is checked against the role in the draft and not the stored one, so that the
      // pair fits together as it is shown.
      this.change({
        userId,
        user,
        hasPin,
        hasOperationPin,
        customRole: this.suited(isChosen ? customRole : member.customRole, role),
      });
    } catch (failure) {
      // A failed refresh is logged and the page goes on with what it had.
      error('BusinessMemberDetailView/refresh', failure);
    }
  };

  /** She has an id alone of hers. */
  private loadShifts = async () => {
    const isCurrent = this.turn('shifts');
    try {
      // The shifts of the whole business are fetched; fields() then finds hers by draft.shiftId.
      const shifts = await api().retrieveBusinessShifts(this.record.businessId);
      if (isCurrent()) this.setState({ shifts });
    } catch (failure) {
      error('BusinessMemberDetailView/loadShifts', failure);
    }
  };

  // What people do -------------------------------------------------------------------------------------------------------

  private suited = (customRole: BusinessRole | null, role: BusinessUserRole | null) =>
    customRole && suits(customRole, role) ? customRole : null;

  /** Managers have roles of their own, so that hers may not fit any more. */
  handleAdministratorChange = (isManager: boolean) => {
    const role = isManager ? MANAGER : PROFESSIONAL;
    // Both go into one change so that the draft does not hold a pair that does not fit. A
    // professional with a role made for professionals who becomes a manager ends up with
    // customRole null, and turning the switch back does not restore the role.
    this.change({ role, customRole: this.suited(this.state.draft.customRole, role) });
  };

  save({ businessId }: Owner, draft: BusinessUser) {
    // The user id comes from the draft, where refresh() writes the current one, so a member who
    // has got an account in the meantime is saved under her new id.
    const { userId, role, provider, customRole, seller, tip, commission, shiftId } = draft;
    // What is not set here goes back as it came.
    const { depositDuty, businessPercent, status } = this.record;
    // The values go by position, so their order has to match the API method. A member without a
    // custom role is sent with null in its place.
    return api().businessUserUpdate(
      businessId,
      userId,
      role,
      provider,
      depositDuty,
      businessPercent,
      status,
      customRole?.id ?? null,
      seller,
      tip,
      commission,
      shiftId,
    );
  }

  /**
   * Leaving and sending somebody away are two different calls. The same isOwn picks the title, the
   * question and the page shown afterwards, so these have to stay in step.
   */
  protected override remove(_owner: Owner, { businessId, userId }: BusinessUser) {
    return this.isOwn
      ? api().businessUserDeleteMembership(businessId, userId)
      : api().businessUserDelete(businessId, userId);
  }
  protected override removeTitle() {
    return this.isOwn ? texts.team_leave : texts.team_remove;
  }
  /**
   * Gives a plain text for leaving and a promise for sending away, since the latter first has to
   * look up what is owed.
   */
  protected override removeQuestion() {
    return this.isOwn ? texts.team_leave_question : this.askToSendAway();
  }
  /**
   * If findOwed() returns an amount, the sentence about it comes first, then an empty line, then
   * the question. If it returns an empty string, the question stands alone. A member without user
   * data is asked about with an empty name.
   */
  private async askToSendAway() {
    const name = this.record.user?.getFullName() ?? '';
    const question = texts.formatString(texts.team_remove_question, { name });
    const owed = await findOwed(this.record);
    return owed ? `${fillText(texts.team_remove_owed, { name, amount: owed })}\n\n${question}` : question;
  }
  /** Whoever may change nothing can still leave. */
  protected override menu() {
    if (!this.isOwn && !this.canSave()) return [];
    return [
      {
        title: this.removeTitle(),
        icon: 'account-remove-outline',
        destructive: true,
        onPress: this.handleOnPressDelete,
      },
    ];
  }

  /** What she may do herself follows at once. */
  protected override async announce(member: BusinessUser, action: EventAction) {
    const events = EventManager.getInstance();
    // Awaited before the events go out, so that their listeners, refresh() on this page among
    // them, run after the user has been loaded again.
    if (this.isOwn) await ApplicationManager.getInstance().loadUser();
    events.dispatchEvent(EventType.BUSINESS_USER_CHANGED, member);
    // Sent just when somebody has left the team herself. Saving, or removing another member, does
    // not touch the navigation state.
    if (this.isOwn && action === EventAction.DELETE) events.dispatchEvent(EventType.NAVIGATION_STATE_REFRESHED);
  }

  /**
   * After saving, the page stays open and shows a message. After a deletion there is nothing left
   * to show: leaving the team unwinds the stack to its first screen, while removing somebody else
   * goes one step back.
   */
  protected override leave(_member: BusinessUser, action: EventAction) {
    const { navigation } = this.props;
    if (action !== EventAction.DELETE) this.toastComponent.current?.present(texts.page_saved, 'positive');
    else if (this.isOwn) navigation.dispatch(StackActions.popToTop());
    else navigation.goBack();
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderInformation() {
    // Everything here comes from the record, so the role shown stays the stored one while another
    // is being chosen below.
    const { user, userId, role } = this.record;
    const phone = writePhone(user?.userDetail?.phoneNumber);
    // Empty or absent contact data leaves out its row; the double negation turns an empty string
    // into false, which React skips. The payout row shows the member's part and not that of the
    // house: a businessPercent of 30.5 is cut to 30, so 70 is formatted.
    return (
      <Section title={user?.getFullName()}>
        <FactRow label={texts.team_role} value={getPrettyRole(role)} />
        {!!user?.email && <FactRow label={texts.team_email} value={user.email} />}
        {!!phone && <FactRow label={texts.team_phone} value={phone} />}
        {user && seesResultsOf(userId) && (
          <OptionRowComponent
            icon="chart-line"
            title={texts.earnings_title}
            subtitle={texts.earnings_subtitle}
            onPress={() =>
              navigate(this.props.navigation, Screens.PROFESSIONAL_SUMMARY_EXTENDED, {
                userSerialized: user.getSerialized(),
                scheduleSegment: ScheduleSegment.MONTH,
              })
            }
            testID="business-member-detail-results"
          />
        )}
        {user && (this.isOwn || this.canSave()) && (
          <OptionRowComponent
            icon="chart-donut"
            title={texts.payout_share_title}
            subtitle={formatPercent(100 - Math.trunc(toAmount(this.record.businessPercent)))}
            onPress={() =>
              navigate(this.props.navigation, Screens.PAYOUT_DISTRIBUTION, { userSerialized: user.getSerialized() })
            }
            testID="business-member-detail-payouts"
          />
        )}
      </Section>
    );
  }

  /**
   * The name builds the text keys and the test id. For commission_rates these are
   * team_commission_rates, team_commission_rates_text and business-member-detail-commission-rates,
   * so a further name needs both texts. The page that opens gets the stored member, without
   * unsaved edits.
   */
  private renderLink(
    name: 'services' | 'commission_rates',
    screen: typeof Screens.ITEM_PROFESSIONAL_ASSIGNATION | typeof Screens.COMMISSION_MANAGE_CONFIGURATION,
  ) {
    return (
      <OptionRowComponent
        title={texts[`team_${name}`]}
        subtitle={texts[`team_${name}_text`]}
        onPress={() => navigate(this.props.navigation, screen, { businessUserSerialized: this.record.getSerialized() })}
        testID={`business-member-detail-${name.replaceAll('_', '-')}`}
      />
    );
  }

  /** When she can be booked, which is not when she has to be at work. */
  private renderHours() {
    // Without user data there is no schedule owner to pass on, so no row is shown.
    const { user } = this.record;
    return (
      user && (
        <OptionRowComponent
          title={texts.schedule_title}
          subtitle={texts.team_hours_text}
          onPress={() => navigate(this.props.navigation, Screens.SCHEDULE, ownerParams(user))}
          testID="business-member-detail-hours"
        />
      )
    );
  }

  /**
   * The switches edit the draft, but the links below them ask the record. Turning on provider
   * therefore does not reveal hours and services at once; they appear when the stored member has
   * it. A null counts as off.
   */
  private renderShares() {
    const shares = ['provider', 'seller', 'tip', 'commission'] as const;
    return (
      <Section title={texts.team_sales}>
        {shares.map(share => (
          <SwitchRowComponent
            key={share}
            {...this.bindSwitch(share)}
            title={texts[`team_${share}`]}
            subtitle={texts[`team_${share}_text`]}
          />
        ))}
        {this.record.provider === true && this.renderHours()}
        {this.record.provider === true && this.renderLink('services', Screens.ITEM_PROFESSIONAL_ASSIGNATION)}
        {this.record.commission === true &&
          canOpen(Screens.COMMISSION_MANAGE_CONFIGURATION) &&
          this.renderLink('commission_rates', Screens.COMMISSION_MANAGE_CONFIGURATION)}
      </Section>
    );
  }

  private renderRole() {
    // The role comes from the draft, so turning the manager switch changes at once which custom
    // roles are offered.
    const { role, customRole } = this.state.draft;
    return (
      <BusinessRoleOptionComponent
        businessRole={customRole}
        memberRole={role}
        onChange={chosen => this.change({ customRole: chosen })}
        navigation={this.props.navigation}
        testID="business-member-detail-role"
      />
    );
  }

  private renderPermissions() {
    const { role, customRole } = this.state.draft;
    // A professional without a custom role gets the text about having none. With a custom role the
    // expression is false and no label is shown. Managers and administrators get the launcher text
    // in either case.
    const limit = role === PROFESSIONAL ? !customRole && texts.team_roles_none_text : texts.team_launcher_role_text;
    // Reads the stored role, so the switch does not vanish while it is being used. It is missing
    // for administrators, for the user's own membership and for anonymous members, and the section
    // of the custom role then carries the title instead.
    const canBecomeManager = this.record.role !== ADMINISTRATOR && !this.isOwn && this.record.anonymous !== true;
    return (
      <>
        {canBecomeManager && (
          <Section title={texts.team_permissions}>
            <SwitchRowComponent
              title={texts.team_manager}
              subtitle={texts.team_manager_text}
              active={role === MANAGER}
              onChange={this.handleAdministratorChange}
              testID="business-member-detail-manager"
            />
          </Section>
        )}
        <Section title={canBecomeManager ? undefined : texts.team_permissions} fields>
          {limit && <LabelComponent label={limit} />}
          {this.renderRole()}
        </Section>
      </>
    );
  }

  /** The one for the till, or that for a device that the team shares. */
  private renderPin(operation: boolean, isKnown: boolean | null) {
    // False stands for the till and true for the shared device. A null in isKnown reads as a
    // missing PIN.
    return (
      <OptionRowComponent
        icon="lock-outline"
        title={operation ? texts.team_pin : texts.team_pin_till}
        subtitle={isKnown === true ? texts.team_pin_known : texts.team_pin_missing}
        onPress={() =>
          navigate(this.props.navigation, Screens.USER_PIN_RESTORE, {
            businessUserSerialized: this.record.getSerialized(),
            operation,
          })
        }
        testID={`business-member-detail-${operation ? 'operation' : 'till'}-pin`}
      />
    );
  }

  fields() {
    const { draft, shifts } = this.state;
    if (!this.canSave()) return this.renderInformation();
    // An id that is not among the loaded shifts shows as none, and choosing none stores null. The
    // till PIN follows the seller switch in the draft, so its row appears before saving. Both PIN
    // states are read from the draft because refresh() writes them there.
    return (
      <>
        {this.renderInformation()}
        {this.renderShares()}
        {this.renderPermissions()}
        <Section title={texts.team_shift} fields>
          <ShiftOptionComponent
            shift={shifts.find(({ id }) => id === draft.shiftId) ?? null}
            onChange={shift => this.change({ shiftId: shift?.id ?? null })}
            navigation={this.props.navigation}
            testID="business-member-detail-shift"
          />
        </Section>
        <Section title={texts.team_pins}>
          {draft.seller === true && this.renderPin(false, draft.hasPin)}
          {this.renderPin(true, draft.hasOperationPin)}
        </Section>
      </>
    );
  }
}

export default withAppearance(BusinessMemberDetailView);
