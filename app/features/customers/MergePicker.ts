import { customerRecords } from '@/foundation/texts/customers/customerRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { withAppearance } from '@/ui/base/BaseComponent';
import { type CustomerPickerProps, CustomerSheet } from './CustomerPicker';

const texts = textsOf(customerRecords);

interface MergeProps extends CustomerPickerProps {
  /** The customer who stays: she cannot become part of herself. */
  keptId: number;
}

/** Chooses the other records of the same person. */
class MergePicker extends CustomerSheet<MergeProps> {
  override about() {
    return {
      ...super.about(),
      title: texts.customer_merge_select,
      several: true,
      mustChoose: true,
      testID: 'customer-merge',
    };
  }

  protected override limits() {
    return { besides: this.props.keptId };
  }
}

export default withAppearance(MergePicker);
