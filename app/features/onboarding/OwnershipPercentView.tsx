/*
 * Collects the legal form of the business, the role and share of the signed-in user, and lists the
 * other owners. The user's share defaults to what the others leave of 100. Other owners are edited
 * on OwnershipDetailView, whose BUSINESS_CHANGED event makes this form work out the share again.
 * Saving sends the user's part as one request and writes the answer back into the application,
 * from which begin and the list read.
 */
import { BusinessApi } from '@/api/business';
import { ConnectionManager } from '@/api/ConnectionManager';
import { EventAction, EventManager, EventType } from '@/foundation/EventManager';
import { formatPercent } from '@/foundation/format/money';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { ownership } from '@/foundation/texts/ownership';
import { BusinessStructure } from '@/models/business/BusinessDetail';
import type { BusinessOwner } from '@/models/business/BusinessOwner';
import { Model } from '@/models/Model';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ChoiceField from '@/ui/controls/ChoiceField';
import PersonRow from '@/ui/lists/PersonRow';
import EmptySectionComponent from '@/ui/parts/EmptySectionComponent';
import Section from '@/ui/parts/Section';
import ShareField from './ShareField';

const texts = textsOf(ownership);
const application = () => ApplicationManager.getInstance();

/** What a bank wants to know of whoever signs for the business. */
class Representative extends Model {
  /**
   * Null while the business has no owner entry for this user; save fills it from the server's
   * answer.
   */
  id: number | null = null;
  structure: BusinessStructure | null = null;
  userRelationship: string | null = null;
  /**
   * May hold text as well as a number. followOthers compares it strictly, so "40" and 40 count as
   * different.
   */
  ownership: number | string | null = null;
}

/**
 * Each value is both what the draft stores and the end of a text key: "owner" is titled by
 * ownership_relationship_owner.
 */
const relationships = ['owner', 'director', 'executive'] as const;

/** Who owns the business: its legal form, the part of whoever sets it up, and everybody else's. */
class OwnershipPercentView extends RecordForm<Representative, ScreenProps<{ businessId?: number }>> {
  private get business() {
    // Falls back to the current business when the route names none or one the application does not
    // find.
    return application().getBusinessById(this.props.route.params?.businessId) ?? application().getBusiness();
  }
  private get userId() {
    return application().getUser()?.id ?? null;
  }

  about() {
    return { name: 'OwnershipPercentView', title: texts.ownership_title, testID: 'ownership-percent' };
  }

  override componentDidMount() {
    super.componentDidMount();
    this.listen(EventType.BUSINESS_CHANGED, this.followOthers);
  }

  /** Her own share is what the others leave, until she says something else. */
  private followOthers = () => {
    // begin is reused to read the share from the application's present owners; the other fields it
    // returns are ignored, so edits to them survive.
    const { ownership: share } = this.begin();
    // Has to be compared before the record is replaced. Measured against the new share, an
    // untouched field would look edited.
    const isUntouched = this.state.draft.ownership === this.record.ownership;
    // The record moves along even if the user has typed a share, so the next comparison starts
    // from the latest figure.
    this.record = this.record.copyWith({ ownership: share });
    // An edited share is left alone, but the list of others still has to be redrawn, hence the
    // forced update in the other case.
    if (isUntouched) this.change({ ownership: share });
    else this.forceUpdate();
  };

  private get others() {
    return (this.business?.owners ?? []).filter(owner => owner.userId !== this.userId);
  }

  begin() {
    const { business, userId } = this;
    // Starts from 100 and takes off each other owner's share, an absent one counting as 0: shares
    // of 25 and 35 leave 40.
    const left = this.others.reduce((rest, owner) => rest - Number(owner.ownership ?? 0), 100);
    const own = business?.owners?.find(owner => owner.userId === userId);
    // The defaults replace only undefined. A stored share wins over the remainder, and without an
    // entry for the user the result is role "owner" with the remainder.
    const { id = null, userRelationship = 'owner', ownership: share = left } = own ?? {};
    const structure = business?.businessDetail?.structure ?? null;
    return new Representative().copyWith({ id, structure, userRelationship, ownership: share });
  }

  async save(_: Owner, draft: Representative) {
    const { business, userId } = this;
    const saved = await ConnectionManager.getInstance(BusinessApi).updateBusinessRepresentative(
      business?.id ?? null,
      userId,
      draft.userRelationship,
      draft.ownership,
      draft.structure,
    );
    if (business?.id) application().setBusinessOwner(business.id, saved);
    // The answer is stored as an owner, while begin reads the legal form from businessDetail.
    // Without this line a later begin would return the former structure.
    if (business?.businessDetail) business.businessDetail.structure = draft.structure;
    // The server answers with an owner but the form holds a Representative, so only the id is
    // taken over.
    return draft.copyWith({ id: saved.id });
  }

  protected override announce() {
    EventManager.getInstance().dispatchEvent(EventType.BUSINESS_CHANGED, { action: EventAction.UPDATE });
  }

  /**
   * Called without an owner it leaves ownerSerialized out of the parameters, which makes
   * OwnershipDetailView start with an empty one. The business must exist and have an id by then.
   */
  private open(owner?: BusinessOwner) {
    navigate(this.props.navigation, Screens.OWNERSHIP_DETAIL, {
      businessId: this.business!.id!,
      ...(owner && { ownerSerialized: owner.getSerialized() }),
    });
  }

  private renderOthers() {
    const { others } = this;
    return (
      <Section title={texts.ownership_others} onPress={() => this.open()} testID="ownership-percent-add">
        {others.map(owner => (
          <PersonRow
            key={owner.id}
            name={owner.getFullName()}
            text={formatPercent(Number(owner.ownership ?? 0))}
            onPress={() => this.open(owner)}
            testID={`ownership-percent-owner-${owner.id}`}
          />
        ))}
        {!others.length && <EmptySectionComponent icon="account-outline" title={texts.ownership_others_none} />}
      </Section>
    );
  }

  /**
   * ShareField receives the full owner list, the user's own entry included, together with the
   * draft's id.
   */
  fields() {
    return (
      <>
        <Section fields>
          <ChoiceField
            {...this.bindValue('structure')}
            placeholder={texts.ownership_structure}
            options={Object.values(BusinessStructure).map(one => ({ value: one, title: texts[`ownership_${one}`] }))}
            required
          />
        </Section>
        <Section title={texts.ownership_you} fields>
          <ChoiceField
            {...this.bindValue('userRelationship')}
            placeholder={texts.ownership_relationship}
            options={relationships.map(one => ({ value: one, title: texts[`ownership_relationship_${one}`] }))}
            required
          />
          <ShareField {...this.bindValue('ownership')} owners={this.business?.owners} ownerId={this.state.draft.id} />
        </Section>
        {this.renderOthers()}
      </>
    );
  }
}

export default withAppearance(OwnershipPercentView);
