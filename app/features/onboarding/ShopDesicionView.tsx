/*
 * Puts one question on a single card and turns each answer into a move: setting up now leads to
 * the wizard's item categories, declining goes back. Neither answer is stored or sent to a server
 * here, so the screen has no state to keep in order.
 */
import { textsOf } from '@/foundation/texts/Localization';
import { shop } from '@/foundation/texts/shop';
import { replace } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent } from '@/ui/base/ScreenComponent';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';

const texts = textsOf(shop);

/** Whether a new business takes what it sells from a list of its trade right now. Later, home offers it again. */
class ShopDesicionView extends ScreenComponent {
  override render() {
    // Accepting goes through replace, so this question does not stay behind the wizard; declining
    // only leaves the screen.
    const { navigation } = this.props;
    return this.frame(
      {
        title: texts.shop_decision_title,
        back: true,
        testIDPrefix: 'shop-decsission-control-1',
        backTestID: 'shop-decsission-back',
      },
      <InfoCardComponent
        icon="shopping-outline"
        title={texts.shop_decision_setup}
        subtitle={texts.shop_decision_setup_text}
        buttonTitle={texts.shop_decision_create}
        onPress={() => replace(navigation, Screens.WIZARD_ITEM_CATEGORIES, {})}
        secondaryButtonTitle={texts.shop_decision_decline}
        onSecondaryPress={() => navigation.goBack()}
        resourceStyle={{ width: 200, height: 200 }}
        testID="shop-decsission-control-2"
        buttonTestID="shop-decsission-action"
      />,
    );
  }
}

export default withAppearance(ShopDesicionView);
