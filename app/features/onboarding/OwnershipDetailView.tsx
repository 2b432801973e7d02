/*
 * Edits one owner of a business, or adds one when the route brings no serialized owner. RecordForm
 * works on the draft that begin supplies, and the fields are bound to it. Saving and removing go
 * to the server first and then update the application's copy of the business, which other screens
 * read after BUSINESS_CHANGED.
 */
import { BusinessApi } from '@/api/business';
import { ConnectionManager } from '@/api/ConnectionManager';
import { EventAction, EventManager, EventType } from '@/foundation/EventManager';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { ownership } from '@/foundation/texts/ownership';
import { BusinessOwner, type BusinessOwnerSerialized } from '@/models/business/BusinessOwner';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import { emailProps } from '@/ui/controls/emailProps';
import PressField from '@/ui/controls/PressField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';
import { makeOnce } from './makeOnce';
import ShareField from './ShareField';

const texts = textsOf(ownership);
const application = () => ApplicationManager.getInstance();

interface Params {
  businessId: number;
  /** One who is known already. */
  ownerSerialized?: BusinessOwnerSerialized;
}

/** Somebody who owns a part of the business. */
class OwnershipDetailView extends RecordForm<BusinessOwner, ScreenProps<Params>> {
  about() {
    return {
      name: 'OwnershipDetailView',
      title: this.isNew ? texts.ownership_new : texts.ownership_edit,
      testID: 'ownership-detail',
    };
  }

  override componentDidMount() {
    super.componentDidMount();
    // The address is edited on another screen and comes back through this event. It only enters
    // the draft here and reaches the server with the other fields in save.
    this.listen(EventType.OWNER_ADDRESS_CHANGED, ({ address }) => this.change({ address }));
  }

  /**
   * Needs route parameters to be present, unlike begin, which copes without them.
   */
  private get businessId() {
    return this.props.route.params!.businessId;
  }

  /**
   * The id of what is returned here later decides in save between updating and creating.
   */
  begin() {
    return this.props.route.params?.ownerSerialized?.deserialize() ?? new BusinessOwner();
  }

  async save(_: Owner, draft: BusinessOwner) {
    const { businessId } = this;
    const owners = application().getBusinessById(businessId)?.owners ?? [];
    const client = ConnectionManager.getInstance(BusinessApi);
    // The id is a parameter so that one function serves both paths: an update passes the draft's
    // own id, a creation the one makeOnce supplies.
    const send = (one: typeof client, id: number | null) =>
      one.createOrUpdateBusinessOwner(businessId, draft.copyWith({ id }));
    // True for an owner whose id was in the application's list when saving started, since that
    // list was read before the request.
    const isSeen = ({ id }: BusinessOwner) => owners.some(owner => owner.id === id);
    // A draft with an id is sent directly. One without goes through makeOnce under a key that
    // names the business.
    const saved = await (draft.id
      ? send(client, draft.id)
      : makeOnce(client, `owner of business ${businessId}`, isSeen, send));
    // OwnershipPercentView builds its list from the application's owners, so without this step the
    // saved owner would not show up there.
    application().setBusinessOwner(this.businessId, saved);
    return saved;
  }

  protected override async remove(_: Owner, { id }: BusinessOwner) {
    // The server comes first: if it refuses, the rejection skips the next line and the local list
    // keeps the owner.
    await ConnectionManager.getInstance(BusinessApi).deleteBusinessOwner(this.businessId, id);
    if (id) application().deleteBusinessOwner(this.businessId, id);
  }

  protected override announce() {
    EventManager.getInstance().dispatchEvent(EventType.BUSINESS_CHANGED, { action: EventAction.UPDATE });
  }

  fields() {
    const { draft } = this.state;
    const owners = application().getBusinessById(this.businessId)?.owners;
    return (
      <Section fields>
        <Pair>
          <TextInputComponent {...this.bind('firstName')} placeholder={texts.ownership_first_name} required />
          <TextInputComponent {...this.bind('lastName')} placeholder={texts.ownership_last_name} required />
        </Pair>
        <TextInputComponent {...this.bind('email')} {...emailProps()} required />
        <ShareField {...this.bindValue('ownership')} owners={owners} ownerId={draft.id} />
        <PressField
          text={draft.address?.getSanitizedText() ?? ''}
          placeholder={texts.ownership_address}
          onPress={() =>
            navigate(this.props.navigation, Screens.OWNER_ADDRESS, { ownerSerialized: draft.getSerialized() })
          }
          testID="ownership-detail-address"
        />
      </Section>
    );
  }
}

export default withAppearance(OwnershipDetailView);
