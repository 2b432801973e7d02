/*
 * Invites somebody who already uses the application to open another business, or to put that off.
 * The type remembered by the application decides the title and which form comes next. Putting it
 * off, discarding the begun business and going to another one share a single handler, so they end
 * the same way.
 */
import { businessOpening } from '@/foundation/texts/businesses/businessOpening';
import { textsOf } from '@/foundation/texts/Localization';
import { BusinessType } from '@/models/business/Business';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import { BegunBusiness } from './BegunBusiness';
import { findOpenBusiness, moveOn, putOffOpening } from './openingSteps';

const texts = textsOf(businessOpening);
const application = () => ApplicationManager.getInstance();

/** Somebody who works with the application already opens a business, or takes one up again that is not open yet. */
class BusinessExpressView extends BegunBusiness {
  about() {
    return { name: 'BusinessExpressView', testID: 'business-express' };
  }

  /**
   * No id is handed over, so the next form is told the type and nothing of an existing business.
   * Whatever is not REGISTERED goes on as a team.
   */
  handleOnPressAdd = () => {
    const isRegistered = application().getOnboardingExpressBusinesstype() === BusinessType.REGISTERED;
    const { navigation } = this.props;
    if (isRegistered) navigate(navigation, Screens.BUSINESS_INFORMATION, { businessType: BusinessType.REGISTERED });
    else navigate(navigation, Screens.BUSINESS_TEAM_INFORMATION, { businessType: BusinessType.TEAM });
  };

  /**
   * `putOffOpening` runs as the work and `moveOn` is handed over as what follows it.
   */
  handleOnPressBack = () => this.act('BusinessExpressView/handleOnPressBack', putOffOpening, moveOn);

  /**
   * After a begun business is discarded there is nothing left to open here, so the same way out is
   * taken.
   */
  protected override discarded() {
    this.handleOnPressBack();
  }

  /** Her other business does not wait until this one is open. */
  protected override elsewhere() {
    // The button is described only when an open business is found; otherwise the empty result
    // itself is returned.
    return (
      findOpenBusiness() && {
        title: texts.business_express_secondary,
        onPress: this.handleOnPressBack,
        testID: 'business-express-later',
      }
    );
  }

  /**
   * Pressing the main button starts the form, the second one puts the opening off.
   */
  renderChoices() {
    const isTeam = application().getOnboardingExpressBusinesstype() === BusinessType.TEAM;
    return (
      <InfoCardComponent
        icon="store"
        title={isTeam ? texts.business_express_team : texts.business_express}
        subtitle={texts.business_express_text}
        buttonTitle={texts.word_continue}
        onPress={this.handleOnPressAdd}
        secondaryButtonTitle={texts.business_express_secondary}
        onSecondaryPress={this.handleOnPressBack}
        buttonTestID="business-express-add"
      />
    );
  }

  override render() {
    return this.renderPage({});
  }
}

export default withAppearance(BusinessExpressView);
