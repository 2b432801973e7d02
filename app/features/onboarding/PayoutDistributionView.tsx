/*
 * Shows how the money from a member's work is split between the member and the other side, and
 * lets a manager move the split with a slider. In a team the other side is its leader, otherwise
 * the business. fetch finds the leader and then the member's record, fields draws both sides from
 * the draft's businessPercent, and save sends that percentage back. A leader is a special case
 * throughout: nothing is kept and no slider is shown.
 */
import { Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { TeamApi } from '@/api/team';
import { EventManager, EventType } from '@/foundation/EventManager';
import { formatPercent } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import { hasManagerRights } from '@/foundation/permissions';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { payoutShare } from '@/foundation/texts/payoutShare';
import type { User, UserSerialized } from '@/models/accounts/User';
import { toAmount } from '@/models/amounts';
import { BusinessType } from '@/models/business/Business';
import { BusinessUser } from '@/models/team/BusinessUser';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import PersonRow from '@/ui/lists/PersonRow';
import LabelComponent from '@/ui/parts/LabelComponent';
import Section from '@/ui/parts/Section';
import PercentSlider from './PercentSlider';

const texts = textsOf(payoutShare);
const client = () => ConnectionManager.getInstance(TeamApi);
const application = () => ApplicationManager.getInstance();

const styles = (colors: Palette) => ({
  share: { fontFamily: FontFamily.special_bold, fontSize: 22, color: colors.secondaryAccent },
  text: { marginHorizontal: 24, marginVertical: 16 },
  slider: { paddingHorizontal: 24, paddingVertical: 12 },
});

/** What the business keeps of the money that a member's work brings in. In a team it goes to whoever leads it. */
class PayoutDistributionView extends RecordForm<
  BusinessUser,
  ScreenProps<{ userSerialized: UserSerialized }>,
  { leader: User | null }
> {
  /**
   * Unpacked once at creation, so the route must carry a serialized user. It is the member being
   * shown, who need not be the one signed in.
   */
  private user = this.props.route.params!.userSerialized.deserialize();

  about() {
    return { name: 'PayoutDistributionView', title: texts.payout_share_title, testID: 'payout-distribution' };
  }
  /**
   * Only a blank to start from; the member's actual record comes from fetch.
   */
  begin() {
    return new BusinessUser();
  }
  /**
   * Stays null outside a team, and fields then shows the business as the other side.
   */
  protected override extra() {
    return { leader: null as User | null };
  }
  protected override canSave() {
    // Also checked in fields, where it hides the slider from anybody without manager rights.
    return hasManagerRights(application().resolveEntity()?.role);
  }

  protected override async fetch({ businessId }: Owner) {
    // Only a team is asked for its leader. The answer is awaited before the member's record is
    // requested, so the leader is in place when the record arrives.
    if (application().getBusiness()?.type === BusinessType.TEAM)
      this.setState({ leader: (await client().businessUserAdmin(businessId)).user });
    return client().retrieveCurrentBusinessUser(this.user.id, businessId);
  }

  save({ businessId }: Owner, { userId, businessPercent }: BusinessUser) {
    // In a team the kept part goes to the leader, so for the leader it would return to the same
    // person; 0 is sent whatever the draft says.
    const kept = this.state.leader?.id === this.user.id ? 0 : toAmount(businessPercent);
    return client().businessUserUpdatePercentage(userId, businessId, kept);
  }

  protected override announce(member: BusinessUser) {
    EventManager.getInstance().dispatchEvent(EventType.BUSINESS_USER_CHANGED, member);
  }

  /**
   * Asks only for an id and getImage, so that a business fits as well as a user. Name and initials
   * are passed separately because a business has no initials to give here.
   */
  private renderSide(side: Pick<User, 'id' | 'getImage'>, name: string, initials: string | undefined, share: number) {
    return (
      <PersonRow name={name} picture={side.getImage()} initials={initials}>
        <Text style={this.styles.share}>{formatPercent(share)}</Text>
      </PersonRow>
    );
  }

  /**
   * Both sides are drawn from one truncated number, so they add up to 100: a draft of 12.5 shows
   * 12 and 88. The draft itself keeps 12.5 until the slider changes it, and save sends the draft's
   * value.
   */
  fields() {
    const { draft, leader } = this.state;
    const business = application().getBusiness();
    // Halves of a percent are kept, but nobody has to read them.
    const kept = Math.trunc(toAmount(draft.businessPercent));
    // A leader gets a single row at 100 percent and no slider, in line with the 0 that save sends.
    const isLeader = leader?.id === this.user.id;
    return (
      <>
        <LabelComponent label={texts.payout_share_text} style={this.styles.text} />
        <Section>
          {!isLeader &&
            (leader
              ? this.renderSide(leader, leader.getFullName(), leader.getInitials(), kept)
              : business && this.renderSide(business, business.name ?? '', undefined, kept))}
          {this.renderSide(this.user, this.user.getFullName(), this.user.getInitials(), isLeader ? 100 : 100 - kept)}
          {this.canSave() && !isLeader && (
            <View style={this.styles.slider}>
              <PercentSlider
                value={kept}
                onChange={businessPercent => this.change({ businessPercent })}
                label={texts.payout_share_business}
                testID="payout-distribution-slider"
              />
            </View>
          )}
        </Section>
      </>
    );
  }
}

export default withAppearance(PayoutDistributionView, styles);
