/*
 * Checks the names of USB devices and the rules for printer references, with no hardware and no
 * server. A made-up host device, changed field by field, feeds the pickers, the upgrade of old
 * references and the titles of missing devices; plain lists stand for the devices of the business.
 * The last table runs completion and validation together, as the form does.
 */
import { usbHostDeviceFriendlyName } from '@/foundation/captions/usbDevices';
import { PrinterType } from '@/models/devices/Printer';
import * as references from './references';

const { NETWORK, SERIAL_PRINTER, USB_PRINTER, PAYMENT_DEVICE, PROXY_DEVICE } = PrinterType;
const endpoint = (address: number, bulkOut = true) => ({ address, bulkOut });
/**
 * Interface 1 is the printer's, with endpoint 2 taking documents and 129 not. Interface 0 has a
 * bulk-out endpoint as well, so the tests can tell which way in is preferred.
 */
const host = (fields: object = {}) => ({
  deviceId: 7,
  vendorId: 12,
  productId: 34,
  manufacturerName: 'Acme',
  productName: 'P20',
  deviceName: null,
  interfaces: [
    { interfaceIndex: 0, interfaceClass: 3, endpoints: [endpoint(1)] },
    { interfaceIndex: 1, interfaceClass: 7, endpoints: [endpoint(2), endpoint(129, false)] },
  ],
  ...fields,
});

// The maker is left out when the product already begins with it as a whole word, whatever the
// case. AcmePrint is another word, so there the maker stays.
it.each([
  ['Acme', 'P20', 'Acme P20'],
  ['Acme', 'ACME P20', 'ACME P20'],
  ['Acme', 'AcmePrint', 'Acme AcmePrint'],
  ['Acme', 'acme', 'acme'],
  [null, ' P20 ', 'P20'],
  [null, null, 'USB device #7'],
])('the maker %s and the product %s make %s', (manufacturerName, productName, name) => {
  expect(usbHostDeviceFriendlyName(host({ manufacturerName, productName }))).toBe(name);
});

it('offers only what takes documents, and of a printer only its own way in', () => {
  // It keeps only interface 0, which is no printer interface, so its endpoint 1 is offered for
  // want of a better one.
  const scanner = host({ deviceId: 8, productId: 35, productName: 'Hub', interfaces: host().interfaces.slice(0, 1) });
  expect(references.getUsbComboOptions(USB_PRINTER, [], [host(), scanner])).toEqual([
    expect.objectContaining({ title: 'Acme P20', reference: 'USB_HOST_VPID:12:34:1:2' }),
    expect.objectContaining({ title: 'Acme Hub', reference: 'USB_HOST_VPID:12:35:0:1' }),
  ]);
  const serial = { deviceId: 9, vendorId: 12, productId: 34 };
  expect(references.getUsbComboOptions(SERIAL_PRINTER, [serial], [host()])).toEqual([
    { title: 'Acme P20 · vendor 12, product 34 · #9', reference: 'USB:9', value: '9' },
  ]);
});

// Only the first row changes: device 8 is not attached, endpoint 129 takes no documents, and USB:7
// is not the old host form.
it.each([
  ['USB_HOST:7:1:2', 'USB_HOST_VPID:12:34:1:2'],
  ['USB_HOST:8:1:2', 'USB_HOST:8:1:2'],
  ['USB_HOST:7:1:129', 'USB_HOST:7:1:129'],
  ['USB:7', 'USB:7'],
])('%s becomes %s while its printer is plugged in', (old, now) => {
  expect(references.upgradeLegacyUsbHostReference(old, [host()])).toBe(now);
});

// Device 7 has no interface 4, so that title spells out the place and the ids. USB:7 is the serial
// form and yields no option for a USB printer.
it.each([
  [SERIAL_PRINTER, 'USB:5', 'USB device #5'],
  [USB_PRINTER, 'USB_HOST_VPID:12:34:1:2', 'Acme P20'],
  [USB_PRINTER, 'USB_HOST_VPID:12:99:1:2', 'USB device · vendor 12, product 99 · interface 1 · endpoint 2'],
  [USB_PRINTER, 'USB_HOST:8:1:2', 'USB (disconnected) · #8 · interface 1 · endpoint 2'],
  [USB_PRINTER, 'USB_HOST:7:4:2', 'Acme P20 · interface 4 · endpoint 2 · vendor 12, product 34 · USB #7'],
  [USB_PRINTER, 'USB:7', undefined],
])('a %s at %s is shown as %s', (type, reference, title) => {
  expect(references.getSelectedUsbOption(type, reference, [], [host()])?.title).toBe(title);
});

it('finds the devices that print for others', () => {
  // The same id stands in all three lists, so only the prefix can tell them apart.
  const devices = {
    paymentDevices: [{ id: 1, name: 'Till' }],
    customerDisplays: [{ id: 1, name: 'Screen' }],
    proxyDevices: [{ id: 1, name: 'Back office' }],
  };
  const offered = (type: PrinterType) =>
    references.getDeviceComboOptions(type, devices).map(({ title, reference }) => `${title} ${reference}`);
  expect(offered(PAYMENT_DEVICE)).toEqual(['Till PD:1', 'Screen CD:1']);
  expect(offered(PROXY_DEVICE)).toEqual(['Back office PX:1']);
  expect(references.getSelectedDeviceOption(' CD:1 ', devices)?.title).toBe('Screen');
  expect(references.getSelectedDeviceOption('PD:2', devices)).toBeNull();
});

// 99999 is above the last port, 65535; fe80::1 has colons inside the host; the last row has three
// numbers where the new form needs four.
it.each([
  [NETWORK, '192.168.1.20', true],
  [NETWORK, 'kitchen.local:9101', true],
  [NETWORK, '192.168.1.20:99999', false],
  [NETWORK, 'fe80::1:9100', false],
  [NETWORK, '', false],
  [PAYMENT_DEVICE, 'PD:', false],
  [PROXY_DEVICE, 'PD:1', false],
  [SERIAL_PRINTER, 'USB:12', true],
  [USB_PRINTER, 'USB_HOST:1:2:3', true],
  [USB_PRINTER, 'USB_HOST_VPID:1:2:3', false],
])('for a %s the address %s is right: %s', (type, text, isRight) => {
  expect(references.isValidReference(type, references.completeReference(type, text))).toBe(isRight);
});
