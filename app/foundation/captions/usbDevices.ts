/*
 * Makes readable names for USB devices out of what they report about themselves. A serial device
 * is matched to a host device to borrow its name.
 */
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { printerSettings } from '@/foundation/texts/printers/printerSettings';
import type { HostDevice, SerialDevice } from '@/platform/usb/contract';

const texts = textsOf(printerSettings);

/** What people call something that is plugged in. */
export function usbHostDeviceFriendlyName(device: HostDevice): string {
  const [maker, product, name] = [device.manufacturerName, device.productName, device.deviceName].map(
    text => text?.trim() ?? '',
  );
  // Without both maker and product there is nothing to join, so the first name present is used,
  // and the device number last.
  if (!maker || !product)
    return product || maker || name || fillText(texts.printer_usb_device_number, { value: device.deviceId });
  const rest = product.toLowerCase().startsWith(maker.toLowerCase()) ? product.slice(maker.length) : null;
  // The maker must end at a word boundary: "Acme" with "Acme P1" stays "Acme P1", but "Acmetron
  // P1" becomes "Acme Acmetron P1".
  return rest !== null && /^(\s|$)/.test(rest) ? product : `${maker} ${product}`;
}

export const usbIds = ({ vendorId, productId }: Pick<SerialDevice, 'vendorId' | 'productId'>) =>
  fillText(texts.printer_usb_ids, { vendor: vendorId, product: productId });

/** A serial line does not say its name: the device under the same two numbers does. */
export function usbSerialListTitle(device: SerialDevice, hosts: readonly HostDevice[]): string {
  const twin = hosts.find(one => one.vendorId === device.vendorId && one.productId === device.productId);
  const name = twin ? usbHostDeviceFriendlyName(twin) : texts.printer_usb_device;
  return [name, usbIds(device), `#${device.deviceId}`].join(' · ');
}
