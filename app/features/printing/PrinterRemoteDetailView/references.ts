/*
 * Builds, checks and reads the references of printers. The combo functions fill the pickers, and
 * the matching getSelected functions turn a stored string back into a title, for USB even when the
 * device is gone. A USB host device is named by vendor, product, interface and endpoint; the older
 * form, which uses a passing device number, is still read and can be upgraded while the device is
 * attached. All functions work on the lists handed to them and keep no state.
 */
import { usbHostDeviceFriendlyName, usbIds, usbSerialListTitle } from '@/foundation/captions/usbDevices';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { printerSettings } from '@/foundation/texts/printers/printerSettings';
import { PrinterType } from '@/models/devices/Printer';
import type { HostDevice, SerialDevice } from '@/platform/usb/contract';

// A printer's reference says where documents for it are sent; each type has its own form.

const texts = textsOf(printerSettings);

/** One entry of a picker: choosing it stores the reference. */
export interface ReferenceOption {
  title: string;
  reference: string;
  value: string;
}

type HostInterface = HostDevice['interfaces'][number];
type HostEndpoint = HostInterface['endpoints'][number];

/**
 * The numbers are vendor, product, interface and endpoint. Without the g flag, test and exec can
 * be repeated on the pattern and no call moves the start of the next.
 */
const NEW_HOST = /^USB_HOST_VPID:(\d+):(\d+):(\d+):(\d+)$/;
/** Names a device by a number that changes whenever it is plugged in. */
const OLD_HOST = /^USB_HOST:(\d+):(\d+):(\d+)$/;
const SERIAL = /^USB:(\d+)$/;
const PRINTER_CLASS = 7;
/** Where printers listen unless somebody has changed it. */
const USUAL_PORT = 9100;

const part = (text: string, value: string | number) => fillText(text, { value });
const join = (...parts: string[]) => parts.join(' · ');

// What stands in the field -------------------------------------------------------------------------------------------

/** People know the address of their printer; the port is nearly always the same. */
export const completeReference = (type: PrinterType | null, reference: string) => {
  const address = reference.trim();
  // Text with a colon is left as it is, and empty text stays empty, so that it still fails the
  // network form. A bare kitchen becomes kitchen:9100.
  return type === PrinterType.NETWORK && address && !address.includes(':') ? `${address}:${USUAL_PORT}` : address;
};

/**
 * Network wants a host without spaces, colons or slashes, and a port from 1 to 65535. The USB
 * pattern takes three numbers after USB_HOST or four after USB_HOST_VPID. A type with no entry
 * accepts whatever is typed.
 */
const forms: Partial<Record<PrinterType, RegExp>> = {
  [PrinterType.NETWORK]: /^[^\s:/]+:([1-9]\d{0,3}|[1-5]\d{4}|6[0-4]\d{3}|65[0-4]\d\d|655[0-2]\d|6553[0-5])$/,
  [PrinterType.PAYMENT_DEVICE]: /^(PD|CD|PX):.+$/,
  [PrinterType.PROXY_DEVICE]: /^PX:.+$/,
  [PrinterType.SERIAL_PRINTER]: SERIAL,
  [PrinterType.USB_PRINTER]: /^USB_HOST(_VPID:\d+)?(:\d+){3}$/,
};
export const isValidReference = (type: PrinterType | null, reference: string) =>
  !type || !forms[type] || forms[type].test(reference.trim());

// USB ----------------------------------------------------------------------------------------------------------------

const newReference = ({ vendorId, productId }: HostDevice, interfaceIndex: number, address: number) =>
  `USB_HOST_VPID:${vendorId}:${productId}:${interfaceIndex}:${address}`;

const endpointOf = (device: HostDevice | undefined, interfaceIndex: number, address: number) =>
  device?.interfaces
    .find(one => one.interfaceIndex === interfaceIndex)
    ?.endpoints.find(endpoint => endpoint.address === address);

/** The same printer, named so that it is found again after it was unplugged. */
export function upgradeLegacyUsbHostReference(reference: string, devices: readonly HostDevice[]): string {
  // Dropping the whole match leaves the numbers: USB_HOST:7:1:2 gives 7, 1 and 2. Trimming serves
  // the match only; where nothing is upgraded the original string goes back, and the form compares
  // it with === to see that.
  const numbers = OLD_HOST.exec(reference.trim())?.slice(1).map(Number);
  if (!numbers) return reference;
  const [deviceId, interfaceIndex, address] = numbers;
  const device = devices.find(one => one.deviceId === deviceId);
  // Only an attached device whose endpoint takes documents is renamed. If device 7 has vendor 12
  // and product 34, the result is USB_HOST_VPID:12:34:1:2.
  return device && endpointOf(device, interfaceIndex, address)?.bulkOut
    ? newReference(device, interfaceIndex, address)
    : reference;
}

const places = (interfaceIndex: number, address: number) => [
  part(texts.printer_usb_interface, interfaceIndex),
  part(texts.printer_usb_endpoint, address),
];

/**
 * Decides what the picker offers and, by its count, whether a title needs interface and endpoint.
 * Endpoints of printer interfaces win; a device without them offers all its bulk-out endpoints,
 * and one without bulk-out endpoints offers nothing.
 */
const outlets = (device: HostDevice) => {
  const all = device.interfaces.flatMap(one =>
    one.endpoints.filter(({ bulkOut }) => bulkOut).map(endpoint => ({ one, endpoint })),
  );
  const ofPrinters = all.filter(({ one }) => one.interfaceClass === PRINTER_CLASS);
  return ofPrinters.length ? ofPrinters : all;
};

/** The name is enough where a device has one way in. */
export const usbHostEndpointListTitle = (device: HostDevice, one: HostInterface, endpoint: HostEndpoint) =>
  join(
    usbHostDeviceFriendlyName(device),
    ...(outlets(device).length > 1 ? places(one.interfaceIndex, endpoint.address) : []),
  );

export function getUsbComboOptions(
  type: PrinterType | null,
  serials: readonly SerialDevice[],
  hosts: readonly HostDevice[],
): ReferenceOption[] {
  if (type !== PrinterType.USB_PRINTER)
    return serials.map(device => ({
      title: usbSerialListTitle(device, hosts),
      reference: `USB:${device.deviceId}`,
      value: String(device.deviceId),
    }));
  return hosts.flatMap(device =>
    outlets(device).map(({ one, endpoint }) => {
      const reference = newReference(device, one.interfaceIndex, endpoint.address);
      return { title: usbHostEndpointListTitle(device, one, endpoint), reference, value: reference };
    }),
  );
}

/** What the reference names, also when it is not plugged in now. */
export function getSelectedUsbOption(
  type: PrinterType | null,
  reference: string,
  serials: readonly SerialDevice[],
  hosts: readonly HostDevice[],
): ReferenceOption | null {
  const text = reference.trim();
  if (type !== PrinterType.USB_PRINTER) {
    const [, id] = SERIAL.exec(text) ?? [];
    if (!id) return null;
    const attached = getUsbComboOptions(type, serials, hosts).find(option => option.value === id);
    // An unplugged serial device still gets an option, so the stored reference keeps a title:
    // USB:5 is shown as USB device #5.
    return attached ?? { title: part(texts.printer_usb_device_number, id), reference: text, value: id };
  }
  const isNew = NEW_HOST.test(text);
  const numbers = (NEW_HOST.exec(text) ?? OLD_HOST.exec(text))?.slice(1).map(Number);
  if (!numbers) return null;
  const [interfaceIndex, address] = numbers.slice(-2);
  // Both forms end in interface and endpoint but begin differently: with vendor and product in the
  // new one, with the device number in the old one. For an old reference productId holds the
  // interface, so it may be used only where isNew is true.
  const [first, productId] = numbers;
  const device = hosts.find(one =>
    isNew ? one.vendorId === first && one.productId === productId : one.deviceId === first,
  );
  const at = places(interfaceIndex, address);
  const titleOf = () => {
    if (!device)
      return isNew
        ? join(texts.printer_usb_device, usbIds({ vendorId: first, productId }), ...at)
        : join(texts.printer_usb_disconnected, `#${first}`, ...at);
    const one = device.interfaces.find(other => other.interfaceIndex === interfaceIndex);
    const endpoint = endpointOf(device, interfaceIndex, address);
    // The device may be attached and yet lack that interface or endpoint. Then the title names the
    // place and the ids instead of passing for an entry of the list.
    return one && endpoint
      ? usbHostEndpointListTitle(device, one, endpoint)
      : join(usbHostDeviceFriendlyName(device), ...at, usbIds(device), `USB #${device.deviceId}`);
  };
  return { title: titleOf(), reference: text, value: text };
}

// Printers of other devices ------------------------------------------------------------------------------------------

interface Named {
  id: number | string | null;
  name: string | null;
}

/** The devices of the business that print for others. */
export interface RemoteDevices {
  paymentDevices: readonly Named[];
  customerDisplays: readonly Named[];
  proxyDevices: readonly Named[];
}

/**
 * The keys are the prefixes written into references, so renaming one would leave stored references
 * without a match.
 */
const listsOf = ({ paymentDevices, customerDisplays, proxyDevices }: RemoteDevices) => ({
  PD: paymentDevices,
  CD: customerDisplays,
  PX: proxyDevices,
});

export function getDeviceComboOptions(type: PrinterType | null, devices: RemoteDevices): ReferenceOption[] {
  const lists = listsOf(devices);
  const prefixes = type === PrinterType.PROXY_DEVICE ? (['PX'] as const) : (['PD', 'CD'] as const);
  return prefixes.flatMap(prefix =>
    lists[prefix].map(({ id, name }) => ({ title: name ?? '', reference: `${prefix}:${id}`, value: String(id) })),
  );
}

export function getSelectedDeviceOption(reference: string, devices: RemoteDevices): ReferenceOption | null {
  const [, prefix, id] = /^(PD|CD|PX):(.+)$/.exec(reference.trim()) ?? [];
  // An id may be a number while the reference holds text, so both are compared as strings. A wrong
  // form or an unknown id ends in null.
  const device = prefix && listsOf(devices)[prefix as 'PD'].find(one => String(one.id) === id);
  return device ? { title: device.name ?? '', reference: prefix, value: id } : null;
}
