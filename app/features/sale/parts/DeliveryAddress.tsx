import React from 'react';
import AddressListSelectorComponent from '@/features/customers/AddressListSelectorComponent';
import AddressSheet from '@/features/customers/AddressSheet';
import { EventAction, type EventPayload, EventType } from '@/foundation/EventManager';
import { textsOf } from '@/foundation/texts/Localization';
import { sale } from '@/foundation/texts/sales/sale';
import { OrderType } from '@/models/orders/values';
import type { Address } from '@/models/places/Address';
import SaleEntryComponent from './SaleEntryComponent';
import { SalePart } from './SalePart';

const texts = textsOf(sale);

/** Where a delivery goes. */
export class DeliveryAddress extends SalePart {
  static override readonly isAboveLines = true;
  private picker = React.createRef<InstanceType<typeof AddressListSelectorComponent>>();
  private form = React.createRef<InstanceType<typeof AddressSheet>>();

  override componentDidMount() {
    this.listen(EventType.ADDRESS_CHANGED, this.handleOnAddressChanged);
  }

  private set = (address: Address | null) => this.props.till.change(order => order.setAddress(address));

  /** Whoever is known has addresses to choose from. What somebody without a name says belongs to this order alone. */
  handleOnPressDeliveryAddress = () => {
    const { requestCustomer, address } = this.props.order;
    if (requestCustomer?.id && !requestCustomer.default)
      this.picker.current?.presentCustomer(requestCustomer.id, this.set);
    else
      this.form.current?.present({ address }, answer =>
        this.set('saved' in answer ? answer.saved.copyWith({ id: null }) : null),
      );
  };

  /** Goes on once an address is there, or whoever sells says that nobody knows it yet. A provider's drivers have their own. */
  ask(goOn: () => void) {
    const { order, till } = this.props;
    if (order.type !== OrderType.DELIVERY || order.address || order.isExternalProviderOrder()) return goOn();
    till.ask({
      title: texts.sale_delivery_address_missing,
      buttonPositiveTitle: texts.sale_delivery_address_add,
      buttonNegativeTitle: texts.sale_delivery_address_later,
      buttonPositiveOnPress: this.handleOnPressDeliveryAddress,
      buttonNegativeOnPress: goOn,
    });
  }

  /** The address that this order goes to was corrected or deleted among those of its customer. */
  private handleOnAddressChanged = ({ action, address }: EventPayload<'ADDRESS_CHANGED'>) => {
    const { type, address: chosen } = this.props.order;
    if (type !== OrderType.DELIVERY || !address?.id || address.id !== chosen?.id) return;
    this.set(action === EventAction.DELETE ? null : address);
  };

  override render() {
    const { type, address } = this.props.order;
    if (type !== OrderType.DELIVERY) return null;
    const text = address?.getSanitizedText();
    return (
      <>
        <SaleEntryComponent
          icon="map-marker-outline"
          title={text || texts.sale_delivery_address_add}
          text={text && texts.sale_delivery_address}
          onPress={this.handleOnPressDeliveryAddress}
          testID="order-sale-delivery-address"
        />
        <AddressListSelectorComponent ref={this.picker} />
        <AddressSheet ref={this.form} />
      </>
    );
  }
}
