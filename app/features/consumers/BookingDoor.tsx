/*
 * Settles where a booking takes place before openProfessional is called. The owner mounts this
 * component and calls open through a ref, since render shows nothing but the sheet for the choice.
 * The sheet is used only when both places are possible.
 */
import React from 'react';
import ServiceTypeSelectorComponent, { type ServiceChoice } from '@/features/home/ServiceTypeSelectorComponent';
import type { User } from '@/models/accounts/User';
import type { Business } from '@/models/business/Business';
import { ServiceType } from '@/models/orders/Service';
import type { Navigation } from '@/shell/navigation/navigate';
import { openProfessional } from './shop';

/** Leads to the page on which somebody is booked, and asks first where, if she works both at the shop and elsewhere. */
export class BookingDoor extends React.Component<{ navigation: Navigation }> {
  private sheet = React.createRef<InstanceType<typeof ServiceTypeSelectorComponent>>();

  open(professional: User, business: Business | null) {
    const { allowedServiceTypeLocal: local, allowedServiceTypeOnsite: onsite } = professional.entityMeta ?? {};
    const go = ({ type }: Pick<ServiceChoice, 'type'>) =>
      openProfessional(this.props.navigation, professional, business, type);
    // Both flags true: the sheet asks and calls go with the answer. Only onsite true: go runs at
    // once with ON_SITE. With neither, or without entityMeta, nothing happens.
    if (local === true && onsite === true) this.sheet.current?.present(professional, go);
    else if (local === true || onsite === true) go({ type: local ? ServiceType.LOCAL : ServiceType.ON_SITE });
  }

  override render() {
    return <ServiceTypeSelectorComponent ref={this.sheet} />;
  }
}
