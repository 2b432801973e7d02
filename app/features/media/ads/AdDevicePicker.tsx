/*
 * Lets the user choose several devices for an ad from one list. Payment devices, customer
 * displays, kiosks and terminals come from separate requests and are turned into choices of one
 * shape, whose ids combine type and id. The title of a choice is made in one place and serves both
 * the rows and the words of the sheet.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TerminalsApi } from '@/api/terminals';
import { WorkstationsApi } from '@/api/workstations';
import { PaymentManager } from '@/features/payments/PaymentManager';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { media } from '@/foundation/texts/media';
import { type MediaAdDevice, MediaAdDeviceType } from '@/models/media/MediaAd';
import { WorkstationType } from '@/models/workstations/Workstation';
import { PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import ChoiceRowComponent from '@/ui/lists/ChoiceRowComponent';
import { describeDevice } from './describeAd';

const texts = textsOf(media);

interface Choice {
  /** Ids of different kinds of devices may be equal. */
  id: string;
  /**
   * The plain device, kept beside the combined id so that it can be had back without taking that
   * id apart.
   */
  device: MediaAdDevice;
}

/**
 * A payment device 7 and a kiosk 7 get different ids, because the type comes first.
 */
const asChoice = (device: MediaAdDevice): Choice => ({ id: `${device.type}:${device.id}`, device });
/**
 * Builds ids just as fetch does, so devices from elsewhere match the entries of the list. Null
 * gives an empty list.
 */
export const asChoices = (devices: readonly MediaAdDevice[] | null) => (devices ?? []).map(asChoice);

/**
 * An empty name is dropped before joining, so the title doesn't begin with a lone dot.
 */
const titleOf = ({ device: { type, name } }: Choice) => [name, describeDevice(type)].filter(Boolean).join(' · ');

/** Chooses the devices that may show an ad. */
class AdDevicePicker extends PickerSheet<Choice> {
  about() {
    return {
      name: 'AdDevicePicker',
      title: texts.media_ad_devices_section_title,
      empty: texts.media_ad_devices_empty,
      icon: 'monitor-off',
      testID: 'media-ad-devices',
      several: true,
    } as const;
  }

  /** A person who works alone has no such devices. */
  async fetch({ businessId }: Owner) {
    if (!businessId) return [];
    const client = ConnectionManager.getInstance(WorkstationsApi, TerminalsApi);
    // The requests run side by side, and if one fails the whole fetch fails, so a partial list is
    // not shown.
    const [payment, displays, stations, terminals] = await Promise.all([
      PaymentManager.getInstance().getPaymentDevices(businessId),
      PaymentManager.getInstance().getCustomerDisplays(businessId),
      client.retrieveWorkstations(businessId),
      client.retrieveTerminals(null, businessId),
    ]);
    // Workstations of other types come back too and are dropped.
    const kiosks = stations.filter(({ type }) => type === WorkstationType.KIOSK_DISPLAY);
    // Ids are made strings and missing names empty, as a MediaAdDevice needs.
    const named = (type: MediaAdDeviceType, devices: readonly { id?: unknown; name?: string | null }[]) =>
      devices.map(({ id, name }) => asChoice({ id: String(id), type, name: name ?? '' }));
    // A terminal without a serial number is left out. One named Bar with number A1 becomes "Bar
    // (A1)", and without a name the trim leaves "(A1)".
    return [
      ...named(MediaAdDeviceType.PAYMENT_DEVICE, payment),
      ...named(MediaAdDeviceType.CUSTOMER_DISPLAY, displays),
      ...named(MediaAdDeviceType.KIOSK_DISPLAY, kiosks),
      // A terminal knows itself by the number of its hardware.
      ...terminals.flatMap(({ serialNumber, name }) =>
        serialNumber
          ? named(MediaAdDeviceType.OPERATION_DISPLAY, [
              { id: serialNumber, name: `${name ?? ''} (${serialNumber})`.trim() },
            ])
          : [],
      ),
    ];
  }

  words = titleOf;

  row(choice: Choice, { selected, several, onPress }: { selected: boolean; several?: boolean; onPress: () => void }) {
    const { type, name } = choice.device;
    const testID = `media-ad-devices-${type}-${name}`;
    return new ChoiceRowComponent({ title: titleOf(choice), selected, several, onPress, testID });
  }
}

export default withAppearance(AdDevicePicker);
