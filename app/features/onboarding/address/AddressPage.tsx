import { EventManager } from '@/foundation/EventManager';
import type { Address } from '@/models/places/Address';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import MapAddressComponent from './MapAddressComponent';

interface AddressPageProps extends Pick<ScreenProps, 'navigation'> {
  address?: Address | null;
  title: string;
  testIDPrefix: string;
  /** Brings the address to the form below. */
  event: 'OWNER_ADDRESS_CHANGED' | 'USER_BRAND_ADDRESS_CHANGED';
}

/** Asks for the address of a form on a page of its own. The form saves it with the rest. */
export default function AddressPage({ navigation, address, title, testIDPrefix, event }: AddressPageProps) {
  return (
    <MapAddressComponent
      address={address ?? undefined}
      title={title}
      testIDPrefix={testIDPrefix}
      onAddressSelected={chosen => {
        EventManager.getInstance().dispatchEvent(event, { address: chosen });
        navigation.goBack();
      }}
      onPressBack={() => navigation.goBack()}
    />
  );
}
