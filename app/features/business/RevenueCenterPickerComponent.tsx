/*
 * Offers the revenue centers of a business as a choice, with an entry for none in front. The list
 * starts from what RevenueCenterManager has cached and is replaced once its load answers, so a
 * first drawing may already be complete. The chosen id is kept by the parent, which passes it in
 * as value and hears of another through onChange.
 */
import { error } from '@/foundation/logs/errors';
import { textsOf } from '@/foundation/texts/Localization';
import { revenueCenters } from '@/foundation/texts/revenueCenters';
import type { RevenueCenter } from '@/models/business/RevenueCenter';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import ChoiceField from '@/ui/controls/ChoiceField';
import { RevenueCenterManager } from './RevenueCenterManager';

const texts = textsOf(revenueCenters);

interface RevenueCenterPickerProps {
  businessId: number | null | undefined;
  /** What was booked to one that is gone can stay there. */
  allowArchived?: boolean;
  value: number | null;
  onChange: (revenueCenterId: number | null) => void;
  testID: string;
}

/** The part of a business that something is booked to. Without such parts there is nothing to ask. */
class RevenueCenterPickerComponent extends ManagedComponent<RevenueCenterPickerProps, { centers: RevenueCenter[] }> {
  override state = { centers: RevenueCenterManager.getInstance().getCached(this.props.businessId) ?? [] };

  override componentDidMount() {
    const { businessId } = this.props;
    // The turn is taken before the request; when the answer comes and isCurrent says no, the state
    // is left alone.
    const isCurrent = this.turn('centers');
    if (!businessId) return;
    RevenueCenterManager.getInstance()
      .load(businessId)
      .then(centers => isCurrent() && this.setState({ centers }))
      .catch(failure => error('RevenueCenterPickerComponent/load', failure));
  }

  override render() {
    const { allowArchived, value, onChange, testID } = this.props;
    // With value 5 and allowArchived, an archived center 5 stays in the list while an archived 6
    // is left out.
    const offered = this.state.centers.filter(({ id, archived }) => !archived || (allowArchived && id === value));
    // Counted after the filter: a business whose centers are archived shows nothing either, not
    // even the entry for none.
    if (!offered.length) return null;
    const options = offered.map(({ id, name }) => ({ title: name ?? '', value: id }));
    return (
      <ChoiceField
        value={value}
        onChange={onChange}
        options={[{ title: texts.revenue_center_none, value: null }, ...options]}
        placeholder={texts.revenue_center_edit}
        testID={testID}
      />
    );
  }
}

export default withAppearance(RevenueCenterPickerComponent);
