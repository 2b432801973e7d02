import { textsOf } from '@/foundation/texts/Localization';
import { serviceRecords } from '@/foundation/texts/services/serviceRecords';
import { withAppearance } from '@/ui/base/BaseComponent';
import { SheetComponent } from '@/ui/sheets/SheetComponent';
import RatingForm, { type RatingQuestion } from './RatingForm';

const texts = textsOf(serviceRecords);

/** Asks how a visit was, once it is over and paid. */
class RatingSelectorComponent extends SheetComponent<{}, RatingQuestion> {
  /** For hosts with several visits to ask about. */
  isOpenned() {
    return this.sheet.current?.isOpen === true;
  }

  protected override look() {
    return { snapPoints: ['100%' as const], label: texts.service_rate_send, testID: 'rating' };
  }

  protected override content(question: RatingQuestion) {
    return <RatingForm {...question} onDone={this.dismiss} />;
  }
}

export default withAppearance(RatingSelectorComponent);
