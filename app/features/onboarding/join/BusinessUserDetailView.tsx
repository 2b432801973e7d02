/*
 * Shows one membership of the person with its business, role and contact facts, and lets her
 * leave. The screen begins with the membership from the route and replaces it with the one the
 * server has. Leaving deletes the membership, reloads the session's user, goes back and then tells
 * the rest of the application.
 */
import { View } from 'react-native';
import { AccountsApi } from '@/api/accounts';
import { ConnectionManager } from '@/api/ConnectionManager';
import { TeamApi } from '@/api/team';
import BusinessProfileComponent from '@/features/business/BusinessProfileComponent';
import { getPrettyRole } from '@/foundation/captions/teamAttributes';
import { EventManager, EventType } from '@/foundation/EventManager';
import { writePhone } from '@/foundation/format/phones';
import { businessOpening } from '@/foundation/texts/businesses/businessOpening';
import { crew } from '@/foundation/texts/crew';
import { textsOf } from '@/foundation/texts/Localization';
import { team } from '@/foundation/texts/team';
import type { BusinessUser, BusinessUserSerialized } from '@/models/team/BusinessUser';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordSummary } from '@/ui/archetypes/RecordSummary';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import FactRow from '@/ui/lists/FactRow';
import Section from '@/ui/parts/Section';

const texts = textsOf(businessOpening, crew, team);

/** A business somebody works for, as she sees it, and the way out. */
class BusinessUserDetailView extends RecordSummary<
  BusinessUser,
  ScreenProps<{ businessUserSerialized: BusinessUserSerialized }>
> {
  about() {
    return {
      name: 'BusinessUserDetailView',
      title: texts.crew_membership,
      testID: 'business-user-detail',
      event: 'BUSINESS_USER_CHANGED',
    } as const;
  }

  /**
   * Gives the membership as the route brought it, deserialized anew at each call; fetch uses it
   * too, to know which one to look for.
   */
  protected override begin() {
    return this.props.route.params!.businessUserSerialized.deserialize();
  }

  async fetch() {
    const known = this.begin();
    const { businessUsers } = await ConnectionManager.getInstance(AccountsApi).retrieveUserExtended();
    // Found by the membership's own id. If the server's list lacks it, or there is no list, the
    // known one is kept, so the screen still has something to show.
    return businessUsers?.find(({ id }) => id === known.id) ?? known;
  }

  /** The event may tell of a colleague, or of her as she was. */
  protected override changed() {
    // What the event carries is therefore not put on the screen; the membership is loaded again
    // instead.
    this.loadData(true);
  }

  /**
   * Both ids come from the membership shown, not from the session, so what is deleted is what she
   * sees.
   */
  protected override actions({ businessId, userId }: BusinessUser) {
    return [
      {
        title: texts.team_leave,
        icon: 'account-remove-outline',
        destructive: true,
        ask: texts.team_leave_question,
        onPress: () =>
          this.act(
            'BusinessUserDetailView/leave',
            async () => {
              // The order matters: the user is reloaded only after the membership is deleted,
              // since an earlier load would bring it back into the session. If either call fails,
              // the step that goes back and sends the events belongs to a success that did not
              // come.
              await ConnectionManager.getInstance(TeamApi).businessUserDeleteMembership(businessId, userId);
              await ApplicationManager.getInstance().loadUser();
            },
            () => {
              const events = EventManager.getInstance();
              // Goes back before the events are sent, because this screen listens to the first of
              // them itself and would otherwise set out to load a membership that is gone.
              this.props.navigation.goBack();
              events.dispatchEvent(EventType.BUSINESS_USER_CHANGED, undefined);
              events.dispatchEvent(EventType.NAVIGATION_STATE_REFRESHED);
            },
          ),
      },
    ];
  }

  sections({ business, role, customRole }: BusinessUser) {
    // The empty object keeps this from throwing when there is no business or detail; phone and
    // website are then undefined.
    const { phoneNumber, url } = business?.businessDetail ?? {};
    // Label and value in the order shown. A fact with no value gets no row: without a website,
    // three rows remain at most. A custom role's name goes before the caption of the built-in
    // role.
    const facts: [string, string | null | undefined][] = [
      [texts.team_role, customRole?.name ?? getPrettyRole(role)],
      [texts.business_address, business?.businessDetail?.getPublicAddress()?.getSanitizedText()],
      [texts.team_phone, writePhone(phoneNumber)],
      [texts.business_website, url],
    ];
    return [
      {
        body: business && (
          <View style={[this.theme.ph24, this.theme.pt16]}>
            <BusinessProfileComponent business={business} size="large" />
          </View>
        ),
        side: true,
      },
      {
        body: (
          <Section>
            {facts.map(([label, value]) => value && <FactRow key={label} label={label} value={value} />)}
          </Section>
        ),
      },
    ];
  }
}

export default withAppearance(BusinessUserDetailView);
