/*
 * Lists the revenue centres of the business and opens one, or a blank one, on its detail page. The
 * record list does the shared work and calls the methods here for the data, the rows and the
 * navigation. Fetching goes through RevenueCenterManager, so a visit also renews the names that
 * other code looks up there.
 */
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { revenueCenters } from '@/foundation/texts/revenueCenters';
import type { RevenueCenter } from '@/models/business/RevenueCenter';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import RevenueCenterComponent from './RevenueCenterComponent';
import { RevenueCenterManager } from './RevenueCenterManager';

const texts = textsOf(revenueCenters);

/** The parts of a business whose sales are counted apart. */
class RevenueCenterManagerView extends RecordList<RevenueCenter> {
  about() {
    // event and key are the same as in the detail page's about, which ties the list to changes
    // made there; rename them in both places.
    return {
      name: 'RevenueCenterManagerView',
      title: texts.revenue_center_title,
      testID: 'revenue-center-manager',
      empty: texts.revenue_center_empty_title,
      emptyText: texts.revenue_center_empty_text,
      icon: 'store-outline',
      add: texts.revenue_center_add,
      event: 'REVENUE_CENTER_CHANGED',
      key: 'revenueCenter',
      lineFrom: 64,
    } as const;
  }

  /** Another device may have opened one since the till was switched on. */
  async fetch({ businessId }: Owner) {
    // Forced, so the cached list is bypassed and then replaced. Without a business there is
    // nothing to ask for, and the list is empty.
    return businessId ? RevenueCenterManager.getInstance().load(businessId, true) : [];
  }

  row(revenueCenter: RevenueCenter) {
    return new RevenueCenterComponent({
      revenueCenter,
      onPress: this.press,
      testID: 'revenue-center-manager-center',
    });
  }

  /**
   * Null stands for a new centre: the parameters stay empty, and the detail page then begins with
   * a blank record.
   */
  open(center: RevenueCenter | null) {
    navigate(
      this.props.navigation,
      Screens.REVENUE_CENTER_DETAIL,
      center ? { revenueCenterSerialized: center.getSerialized() } : {},
    );
  }

  protected override canAdd() {
    // The same permission that the detail page asks for before saving, so nobody is offered a form
    // that they cannot save.
    return ApplicationManager.getInstance().hasProfessionalPermission();
  }
}

export default withAppearance(RevenueCenterManagerView);
