import { textsOf } from '@/foundation/texts/Localization';
import { serviceRecords } from '@/foundation/texts/services/serviceRecords';
import { RatingType } from '@/models/orders/Rating';
import type { ServiceSerialized } from '@/models/orders/Service';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import RatingForm from './RatingForm';

const texts = textsOf(serviceRecords);

interface Params {
  serviceSerialized: ServiceSerialized;
  /** The professional, unless the team rates its customer. */
  ratingType?: RatingType;
}

/** The same question on a page of its own, for a device that is turned to the customer. */
class RatingUserView extends ScreenComponent<ScreenProps<Params>> {
  private service = this.props.route.params?.serviceSerialized?.deserialize() ?? null;

  private handleOnDone = () => this.props.navigation.goBack();

  override componentDidMount() {
    if (!this.service) this.handleOnDone();
  }

  override render() {
    const { ratingType = RatingType.PROFESSIONAL_RATING } = this.props.route.params ?? {};
    return this.frame(
      { title: texts.service_rate_title, back: true, testIDPrefix: 'rating-user', backTestID: 'rating-user-back' },
      this.service && <RatingForm service={this.service} ratingType={ratingType} onDone={this.handleOnDone} />,
    );
  }
}

export default withAppearance(RatingUserView);
