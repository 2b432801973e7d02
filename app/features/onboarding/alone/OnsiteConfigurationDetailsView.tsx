/*
 * Edits what somebody charges for going to a customer. The form starts empty, fetch() brings the
 * stored prices, and save() sends them together with the coordinates of the user's address, which
 * nobody enters here.
 */
import { AccountsApi } from '@/api/accounts';
import { BusinessApi } from '@/api/business';
import { ConnectionManager } from '@/api/ConnectionManager';
import type { Owner } from '@/foundation/session';
import { independent } from '@/foundation/texts/independent';
import { textsOf } from '@/foundation/texts/Localization';
import { UserOnsite } from '@/models/accounts/UserOnsite';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import AmountField from '@/ui/controls/AmountField';
import Section from '@/ui/parts/Section';

const texts = textsOf(independent);

/** What the way to a customer costs her. It is measured from where the professional works. */
class OnsiteConfigurationDetailsView extends RecordForm<UserOnsite> {
  about() {
    return { name: 'OnsiteConfigurationDetailsView', title: texts.independent_onsite, testID: 'onsite-configuration' };
  }

  /**
   * Stands in until fetch() has brought the stored prices.
   */
  begin() {
    return new UserOnsite();
  }

  protected override async fetch() {
    const { userOnsite } = await ConnectionManager.getInstance(AccountsApi).retrieveUserExtended();
    return new UserOnsite().deserialize(userOnsite);
  }

  save(_: Owner, { basePrice, distancePrice, timePrice }: UserOnsite) {
    const user = ApplicationManager.getInstance().getUser();
    // Without a user or an address the empty object lets both defaults apply, so null is sent for
    // each coordinate.
    const { latitude = null, longitude = null } = user?.getAddress() ?? {};
    // timePrice has no field on this form. It is taken from the draft and sent along, so the value
    // that was loaded goes back with the others.
    const prices = { basePrice, distancePrice, timePrice, latitude, longitude };
    return ConnectionManager.getInstance(BusinessApi).updateOnsitePrice(user?.id ?? null, prices);
  }

  fields() {
    return (
      <Section fields>
        <AmountField {...this.bindValue('basePrice')} placeholder={texts.independent_onsite_base} />
        <AmountField {...this.bindValue('distancePrice')} placeholder={texts.independent_onsite_distance} />
      </Section>
    );
  }
}

export default withAppearance(OnsiteConfigurationDetailsView);
