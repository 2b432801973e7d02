import { View } from 'react-native';
import type { Item } from '@/models/catalog/Item';
import type { Order } from '@/models/orders/Order';
import { withAppearance } from '@/ui/base/BaseComponent';
import { KioskSystemLockHook } from '@/ui/sheets/KioskSystemLockHook';
import KioskCart from './KioskCart';
import { KioskSale } from './KioskSale';

/** The cart of whoever was led through her order step by step: what is in it she changes there. */
class CustomerKioskCartView extends KioskSale {
  /** The steps have offered it all. */
  protected override findAdditionals(): Item[] {
    return [];
  }

  private handleOnPressClose = () => this.props.navigation.goBack();

  /** Nothing of it can be chosen here. */
  protected override describeCart(order: Order) {
    return { ...super.describeCart(order), onClear: this.handleOnPressDeleteOrder };
  }

  protected override renderSale(order: Order) {
    return (
      <KioskSystemLockHook navigation={this.props.navigation}>
        <View style={this.theme.flex_1}>
          <KioskCart {...this.describeCart(order)} onClose={this.handleOnPressClose} />
          {this.renderRewards()}
        </View>
      </KioskSystemLockHook>
    );
  }
}

export default withAppearance(CustomerKioskCartView);
