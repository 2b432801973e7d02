/*
 * Gathers the classes of the optional parts of a sale in one fixed array, so that their order is
 * decided in a single place. The array holds constructors, not instances: whoever reads it creates
 * each part with its own props.
 */
import { ClearCart } from './ClearCart';
import { Commission } from './Commission';
import { CustomLine } from './CustomLine';
import { DeliveryAddress } from './DeliveryAddress';
import { Discounts } from './Discounts';
import { Drawer } from './Drawer';
import { Kind } from './Kind';
import { Membership } from './Membership';
import { Note } from './Note';
import { RevenueCenters } from './RevenueCenters';
import { SaleCustomer } from './SaleCustomer';
import type { SalePart, SalePartProps } from './SalePart';
import { Taxes } from './Taxes';
import { Vehicles } from './Vehicles';

interface SalePartClass {
  /**
   * Read from the class itself, so a part's place is known before one is constructed.
   */
  readonly isAboveLines: boolean;
  new (props: SalePartProps): SalePart<any>;
}

/** Everything that may go with a sale, in the order in which cart and menu show it. */
export const saleParts: readonly SalePartClass[] = [
  CustomLine,
  SaleCustomer,
  Membership,
  Vehicles,
  Kind,
  DeliveryAddress,
  Discounts,
  Taxes,
  Note,
  Commission,
  RevenueCenters,
  Drawer,
  ClearCart,
];
