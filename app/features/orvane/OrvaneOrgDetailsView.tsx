/*
 * Shows the current organization with its join code, the invitations to answer, and the other
 * organizations to switch to. The data comes from what the manager already holds: `begin` and
 * `fetch` both read it there, and `renew` is called only on a pull or after leaving. Invitations
 * and the list of organizations are not part of the page's data but are read from the manager
 * whenever the sections are built.
 */
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { logout } from '@/foundation/texts/logout';
import { orvane } from '@/foundation/texts/orvanes/orvane';
import { orvaneTabs } from '@/foundation/texts/orvanes/orvaneTabs';
import type { OrvaneOrganization } from '@/models/orvane/OrvaneOrganization';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import type { Action } from '@/ui/archetypes/ActionSheet';
import { Overview } from '@/ui/archetypes/Overview';
import { withAppearance } from '@/ui/base/BaseComponent';
import IconButton from '@/ui/controls/IconButton';
import FactRow from '@/ui/lists/FactRow';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import PersonRow from '@/ui/lists/PersonRow';
import Section from '@/ui/parts/Section';
import { explained } from './explained';
import InvitationCard from './InvitationCard';
import JoinCode from './JoinCode';
import { OrvaneMembershipManager } from './managers/OrvaneMembershipManager';
import { OrvaneOrganizationManager } from './managers/OrvaneOrganizationManager';

const texts = textsOf(logout, orvane, orvaneTabs);

const manager = () => OrvaneOrganizationManager.getInstance();

/** What the present organization is, how people get into it, and which others there are. */
class OrvaneOrgDetailsView extends Overview<OrvaneOrganization> {
  about() {
    return {
      name: 'OrvaneOrgDetailsView',
      title: texts.orvane_tab_organization,
      testID: 'orvane-org-details',
      event: 'ORVANE_MEMBERSHIP_CHANGED',
    } as const;
  }

  protected override hasWayBack() {
    return false;
  }

  /**
   * Needs no waiting, so the page can start with the organization the manager already has.
   */
  protected override begin() {
    return manager().getCurrentOrganization();
  }

  /**
   * Keeps the organization on show when the manager has no current one any more, for instance
   * after the last one was left. The sections read its fields and could not be drawn from null.
   */
  async fetch() {
    return manager().getCurrentOrganization() ?? this.state.data!;
  }

  /** Whoever pulls the page wants to hear from the server. */
  override handleOnRefresh = async () => {
    this.keep({ refreshing: true });
    // Loading through `fetch` would not be enough here, as it only reads what the manager holds.
    await manager().renew();
    this.keep({ refreshing: false });
  };

  // What people do -------------------------------------------------------------------------------------------------------

  handleOnAnswer = (organization: OrvaneOrganization, accepts: boolean) =>
    this.act('OrvaneOrgDetailsView/handleOnAnswer', () => explained(manager().answer(organization, accepts)));

  /**
   * Asks first, because people may still be holding the present code.
   */
  handleOnPressRenew = () =>
    this.dialogComponent.current?.present({
      title: texts.orvane_code_renew_question,
      buttonPositiveTitle: texts.orvane_code_renew,
      buttonNegativeTitle: texts.word_cancel,
      // The id is read when the user confirms, not when the dialog opens.
      buttonPositiveOnPress: () =>
        this.act('OrvaneOrgDetailsView/handleOnPressRenew', () =>
          explained(manager().update(this.state.data?.id, { renewCode: true })),
        ),
    });

  handleOnPressLeave = () => {
    // Taken before the dialog opens, so the membership that is revoked belongs to the organization
    // named in the question, even if another becomes the current one meanwhile.
    const { name, peopleCount, membership } = this.state.data!;
    // With a count of 1 the person leaving is the last one, which deserves its own question. A
    // missing count gets the ordinary one.
    const question = peopleCount === 1 ? texts.orvane_leave_last : texts.orvane_leave_question;
    this.dialogComponent.current?.present({
      title: fillText(question, { name: name ?? '' }),
      buttonPositiveTitle: texts.orvane_leave,
      buttonPositiveStyle: this.theme.background_destructive,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: () =>
        this.act('OrvaneOrgDetailsView/handleOnPressLeave', async () => {
          // Must succeed before the renewal: if it is rejected, the function ends here and nothing
          // is renewed.
          await explained(OrvaneMembershipManager.getInstance().revoke(membership?.id));
          // Run after the revocation, so that the manager learns of the state without this
          // membership.
          await manager().renew();
        }),
    });
  };

  /**
   * Not tied to managing, unlike the edit button: whoever belongs to the organization may leave
   * it.
   */
  protected override menu(): Action[] {
    return [
      {
        title: texts.orvane_leave,
        icon: 'logout',
        destructive: true,
        onPress: this.handleOnPressLeave,
      },
    ];
  }

  /**
   * The route carries only `edits`; the form gets the organization from the manager itself.
   */
  protected override buttons() {
    if (!this.state.data?.isManaged()) return null;
    return (
      <IconButton
        icon="pencil-outline"
        label={texts.word_edit}
        accent
        onPress={() => navigate(this.props.navigation, Screens.ORVANE_ORG_CREATE, { edits: true })}
        testID="orvane-org-details-edit"
      />
    );
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderOthers(current: OrvaneOrganization) {
    const { navigation } = this.props;
    // The current organization is among these and is marked by its id. A list of one would offer
    // nothing to switch to, so the rows appear from two on, while joining and founding are offered
    // in any case.
    const organizations = manager().getOrganizations();
    return (
      <Section title={texts.orvane_mine}>
        {organizations.length > 1 &&
          organizations.map(({ id, name }) => (
            <PersonRow
              key={id}
              name={name ?? ''}
              placeholderIcon="sitemap"
              selected={id === current.id}
              onPress={() => manager().choose(id)}
              testID="orvane-org-details-other"
            />
          ))}
        <OptionRowComponent
          icon="account-plus-outline"
          title={texts.orvane_join}
          onPress={() => navigate(navigation, Screens.ORVANE_JOIN_ORGANIZATION, {})}
          testID="orvane-org-details-join"
        />
        <OptionRowComponent
          icon="plus"
          title={texts.orvane_found}
          onPress={() => navigate(navigation, Screens.ORVANE_ORG_CREATE, {})}
          testID="orvane-org-details-found"
        />
      </Section>
    );
  }

  /**
   * Invitations come first, each as an entry of its own across the page, so with two of them the
   * facts are the third entry. Without a code the body of its entry is falsy and no card is built.
   */
  sections(organization: OrvaneOrganization) {
    const { name, description, code } = organization;
    return [
      ...manager()
        .getInvitations()
        .map(one => ({
          body: <InvitationCard organization={one} onAnswer={this.handleOnAnswer} />,
          across: true,
        })),
      {
        body: (
          <Section>
            <FactRow label={texts.orvane_name} value={name ?? ''} />
            {!!description && <FactRow label={texts.orvane_description} value={description} />}
          </Section>
        ),
      },
      {
        body: code && (
          <Section title={texts.orvane_code} link={texts.orvane_code_renew} onPress={this.handleOnPressRenew}>
            <JoinCode
              code={code}
              onCopied={() => this.toastComponent.current?.present(texts.orvane_code_copied, 'positive')}
            />
          </Section>
        ),
      },
      { body: this.renderOthers(organization) },
    ];
  }
}

export default withAppearance(OrvaneOrgDetailsView);
