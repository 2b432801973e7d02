/*
 * Checks both USB transports against a fake USB module, without hardware. The serial tests read
 * what the fake port collected in sent and count how often it was closed; the host tests look at
 * the arguments of the bulk transfer. Fakes and their call counts are shared by the tests, so each
 * test that counts calls after an earlier one clears its mock first.
 */
import { Printer } from '@/models/devices/Printer';
import { device } from '@/platform/device';
import { usbHardware } from '@/platform/usb';
import type { HostDevice, UsbModule } from '@/platform/usb/contract';
import { bytes } from '../escpos/bytes';
import { printHostUsb, printSerialUsb } from './usb';

const sent: string[] = [];
const port = {
  send: async (hex: string) => void sent.push(hex),
  onReceived: jest.fn(),
  close: jest.fn(async () => {}),
};
const interfaces = [{ interfaceIndex: 1, interfaceClass: 7, endpoints: [{ address: 2, bulkOut: true }] }];
/**
 * The references below are matched against these ids: device 41, vendor 1208, product 514,
 * interface 1, endpoint 2.
 */
const attached = { deviceId: 41, vendorId: 1208, productId: 514, interfaces } as HostDevice;
const usb = {
  tryRequestPermission: jest.fn(async () => true),
  hasPermission: jest.fn(async () => false),
  openSerialSession: jest.fn(async () => port),
  listHostDevicesWithEndpoints: async () => [attached],
  tryRequestHostPermission: async () => true,
  hostBulkTransferOut: jest.fn(async () => {}),
};

beforeEach(() => {
  // Emptied in place, because the fake port holds on to this same array.
  sent.length = 0;
  jest.spyOn(usbHardware, 'usbModule').mockReturnValue(usb as unknown as UsbModule);
  // Both transports return early on other platforms, so without this nothing would be sent.
  jest.spyOn(device, 'profile').mockReturnValue({ ...device.profile(), platform: 'android' });
});

const printer = (reference: string) => new Printer().deserialize({ reference });
/**
 * 2 + 4,998 = 5,000 bytes, which is 10,000 hex digits: more than one serial piece of 8,192.
 */
const document = [bytes(27, 64), new Uint8Array(4_998).fill(65)];

test('a document goes down the serial cable in pieces, and the port is closed', async () => {
  await printSerialUsb(printer(' USB:7 '), document);
  expect(usb.openSerialSession).toHaveBeenCalledWith(7, { baudRate: 9600, parity: 'none', dataBits: 8, stopBits: 1 });
  // 10,000 digits leave as 8,192 and then 1,808. The first six are the bytes 27, 64 and the first
  // 65.
  expect([sent.map(({ length }) => length), sent[0].slice(0, 6)]).toEqual([[8_192, 1_808], '1b4041']);
  expect(port.close).toHaveBeenCalledTimes(1);
});

test('a port is closed after a broken cable, and what came out is left open', async () => {
  port.close.mockClear();
  // Only the first piece fails; the transport has to stop there and still close the port.
  jest.spyOn(port, 'send').mockRejectedValueOnce(new Error('unplugged'));
  await expect(printSerialUsb(printer('USB:7'), document)).rejects.toMatchObject({
    message: 'unplugged',
    paper: 'unsure',
  });
  expect(port.close).toHaveBeenCalledTimes(1);
});

// The refused ones name an endpoint that the device lacks, a device that is not attached, and the
// form of a serial reference.
test.each([
  ['USB_HOST_VPID:1208:514:1:2', true],
  ['USB_HOST:41:1:2', true],
  ['USB_HOST_VPID:1208:514:1:9', false],
  ['USB_HOST:42:1:2', false],
  ['USB:41', false],
])('%s is an attached printer: %s', async (reference, isAttached) => {
  usb.hostBulkTransferOut.mockClear();
  const printed = printHostUsb(printer(reference), document);
  if (!isAttached) return expect(printed).rejects.toThrow('device must be attached');
  await printed;
  // The host transfer takes the raw bytes at once, so the length is 5,000 and not that of the hex
  // text.
  expect(usb.hostBulkTransferOut).toHaveBeenCalledWith(41, 1, 2, expect.objectContaining({ length: 5_000 }));
});
