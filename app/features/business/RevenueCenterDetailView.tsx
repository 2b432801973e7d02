/*
 * Edits one revenue centre on top of the shared record form, which calls the methods here to
 * begin, save and announce. The record comes from the route's parameters or starts empty. Saving
 * sends the name, while archiving is a request of its own from the menu. After a change the centre
 * goes into RevenueCenterManager's list as well as into the form's own announcement, so names
 * looked up there stay current.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { EntityOptionsApi } from '@/api/entityOptions';
import { EventAction } from '@/foundation/EventManager';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { revenueCenters } from '@/foundation/texts/revenueCenters';
import { RevenueCenter, type RevenueCenterSerialized } from '@/models/business/RevenueCenter';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Section from '@/ui/parts/Section';
import { RevenueCenterManager } from './RevenueCenterManager';

const texts = textsOf(revenueCenters);

/** One revenue centre, new or saved. What was booked to it keeps it, so it is archived and never deleted. */
class RevenueCenterDetailView extends RecordForm<
  RevenueCenter,
  ScreenProps<{ revenueCenterSerialized?: RevenueCenterSerialized }>
> {
  about() {
    return {
      name: 'RevenueCenterDetailView',
      title: this.isNew ? texts.revenue_center_add : texts.revenue_center_edit,
      testID: 'revenue-center-detail',
      event: 'REVENUE_CENTER_CHANGED',
      key: 'revenueCenter',
    } as const;
  }

  begin() {
    // The route carries a serialized centre, which becomes a model again here; without one the
    // form starts on a blank record.
    return this.props.route.params?.revenueCenterSerialized?.deserialize() ?? new RevenueCenter();
  }

  protected override canSave() {
    return ApplicationManager.getInstance().hasProfessionalPermission();
  }

  save({ businessId }: Owner, { id, name }: RevenueCenter) {
    const api = ConnectionManager.getInstance(EntityOptionsApi);
    // The trimmed name is the one field sent, so saving leaves the archived state as it was. " Bar
    // " is stored as "Bar".
    const fields = { name: name?.trim() };
    return this.isNew ? api.createRevenueCenter(businessId, fields) : api.updateRevenueCenter(businessId, id, fields);
  }

  protected override announce(center: RevenueCenter, action: EventAction) {
    // Comes before the announcement, so that whoever answers it by reading the manager finds the
    // new values. If the business's list was never loaded, upsert does nothing and a later load
    // brings the centre.
    RevenueCenterManager.getInstance().upsert(center);
    super.announce(center, action);
  }

  /** A terrace rests in winter, and opens again. */
  handleOnPressArchive = () => {
    // The saved state picks the request: an archived centre is updated with archived set to false,
    // any other is archived.
    const { businessId, id, archived } = this.record;
    const api = ConnectionManager.getInstance(EntityOptionsApi);
    this.act(
      'RevenueCenterDetailView/handleOnPressArchive',
      () =>
        archived
          ? api.updateRevenueCenter(businessId, id, { archived: false })
          : api.archiveRevenueCenter(businessId, id),
      changed => {
        // Either way it is announced as an update, because the centre still exists and belongs in
        // the lists. The page closes after that, and only when the request has succeeded.
        this.announce(changed, EventAction.UPDATE);
        this.props.navigation.goBack();
      },
    );
  };

  protected override menu() {
    // A new centre has no id to archive, and whoever may not save may not archive either.
    if (this.isNew || !this.canSave()) return [];
    const way = this.record.archived
      ? { title: texts.revenue_center_use_again, icon: 'archive-arrow-up-outline' }
      : { title: texts.revenue_center_archive, icon: 'archive-arrow-down-outline' };
    return [{ ...way, onPress: this.handleOnPressArchive }];
  }

  fields() {
    return (
      <Section fields>
        <TextInputComponent {...this.bind('name')} placeholder={texts.revenue_center_name} required />
      </Section>
    );
  }
}

export default withAppearance(RevenueCenterDetailView);
