/*
 * Draws the bar above a profile: a back button, a small picture with the name, and a cart button
 * once services have been booked. Who is shown comes from the props, and the owner of the page
 * decides through named when this becomes visible, as ProfessionalDetailView does from its scroll
 * offset. The number of booked services is not a prop: it is read from OrderManager in each
 * render, and the ORDER_TOTAL event asks for a new one.
 */
import { Text, View } from 'react-native';
import { OrderManager } from '@/features/draft/OrderManager';
import OrderMenuCartButtonComponent from '@/features/orders/OrderMenuCartButtonComponent';
import { EventType } from '@/foundation/EventManager';
import type { Palette } from '@/foundation/palette';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import CloseButtonComponent, { CloseType } from '@/ui/controls/CloseButtonComponent';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import type { ResourceSource } from '@/ui/parts/ResourceResizeType';
import BottomSheetSafeAreaMarginComponent from '@/ui/sheets/BottomSheetSafeAreaMarginComponent';

interface ProfileBarProps {
  name: string;
  picture: ResourceSource;
  initials: string;
  /** Only once the head of the page, which says the same, has gone from sight. */
  named: boolean;
  navigation: ScreenProps['navigation'];
  /**
   * Prefix for the parts of the bar: professional-profile gives professional-profile-control-1 for
   * the back button.
   */
  testID: string;
}

/**
 * The hidden style takes away the opacity and not the element, so picture and name keep their room
 * and the cart button stays at the right edge.
 */
const styles = (colors: Palette) => ({
  container: {
    backgroundColor: colors.secondaryContent,
    borderBottomWidth: 1,
    borderBottomColor: colors.borderContent,
  },
  row: { height: 50, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 6 },
  who: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 12, paddingRight: 18 },
  hidden: { opacity: 0 },
  name: { flex: 1, fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
});

/** The bar above the page of a shop or a person, with the visits that she has put together already. */
class ProfileBar extends ManagedComponent<ProfileBarProps> {
  /**
   * The count lives in OrderManager, outside props and state, so React would not notice a change;
   * without this the cart button would show an old number until something else redrew the bar.
   */
  override componentDidMount() {
    this.listen(EventType.ORDER_TOTAL, () => this.forceUpdate());
  }

  /**
   * While the name is invisible it is also marked aria-hidden, so that a screen reader does not
   * read out what cannot be seen.
   */
  override render() {
    const { name, picture, initials, named, navigation, testID } = this.props;
    // Not kept in a field, so each render shows the present number. At zero the cart button is
    // left out altogether.
    const booked = OrderManager.getInstance().getServiceCount();
    return (
      <View style={this.styles.container}>
        <BottomSheetSafeAreaMarginComponent type="top" />
        <View style={this.styles.row}>
          <CloseButtonComponent
            type={CloseType.CHEVRON_LEFT}
            onPress={() => navigation.goBack()}
            testID={`${testID}-control-1`}
          />
          <View style={[this.styles.who, !named && this.styles.hidden]} aria-hidden={!named}>
            <AvatarComponent size={34} source={picture} initials={initials} testID={`${testID}-control-1-1`} />
            <Text style={this.styles.name} numberOfLines={1}>
              {name}
            </Text>
          </View>
          {booked > 0 && (
            <OrderMenuCartButtonComponent
              count={booked}
              navigation={navigation}
              style={this.theme.mr12}
              testID={`${testID}-control-2`}
            />
          )}
        </View>
      </View>
    );
  }
}

export default withAppearance(ProfileBar, styles);
