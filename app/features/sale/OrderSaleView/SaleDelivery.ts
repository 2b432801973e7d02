import React from 'react';
import type AddressListSelectorComponent from '@/features/customers/AddressListSelectorComponent';
import type AddressSheet from '@/features/customers/AddressSheet';
import { OrderManager } from '@/features/draft/OrderManager';
import { EventAction, type EventPayload } from '@/foundation/EventManager';
import { OrderType } from '@/models/orders/values';
import type { Address } from '@/models/places/Address';
import type { SaleScreen } from './SaleScreen';

/** Where a delivery goes. */
export class SaleDelivery {
  readonly picker = React.createRef<InstanceType<typeof AddressListSelectorComponent>>();
  readonly form = React.createRef<InstanceType<typeof AddressSheet>>();

  constructor(private readonly screen: SaleScreen) {}

  private choose = (address: Address | null) => this.screen.change(order => order.setAddress(address));

  /** Whoever is known has addresses to choose from. What somebody without a name says belongs to this order alone. */
  handleOnPressDeliveryAddress = () => {
    const { requestCustomer, address } = OrderManager.getInstance();
    if (requestCustomer?.id && !requestCustomer.default)
      this.picker.current?.presentCustomer(requestCustomer.id, this.choose);
    else
      this.form.current?.present(address, answer =>
        this.choose('saved' in answer ? answer.saved.copyWith({ id: null }) : null),
      );
  };

  /** The address that this order goes to was corrected or deleted among those of its customer. */
  handleOnAddressChanged = ({ action, address }: EventPayload<'ADDRESS_CHANGED'>) => {
    const order = OrderManager.getInstance();
    if (order.getOrderType() !== OrderType.DELIVERY || !address?.id || address.id !== order.addressId) return;
    this.choose(action === EventAction.DELETE ? null : address);
  };
}
