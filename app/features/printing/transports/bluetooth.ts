/*
 * Sends a document to a Bluetooth printer, by low energy or classic radio depending on the type of
 * the device. Failures are logged here and thrown on to the caller.
 */
import { error } from '@/foundation/logs/errors';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { type BluetoothDevice, BluetoothDeviceType } from '@/models/devices/BluetoothDevice';
import { bluetoothHardware } from '@/platform/bluetooth';
import { NOT_CONNECTED } from '@/platform/bluetooth/contract';
import { type Bytes, join } from '../escpos/bytes';
import { leaveOpen, PrintFailure } from '../queue/PrintFailure';

export async function printBluetooth({ id, type }: BluetoothDevice, buffers: readonly Bytes[]) {
  opsLog(LogAction.PRINTER, 'printbluetooth', buffers.length);
  try {
    const isLowEnergy = type === BluetoothDeviceType.PRINTER;
    const radio = isLowEnergy ? bluetoothHardware.bleClient() : bluetoothHardware.classicBluetooth();
    if (!radio || !id) throw new PrintFailure('This device cannot print by Bluetooth', 'none', 'unable');
    // The buffers go out as one write. A missing connection gets a failure of its own; leaveOpen
    // deals with any other.
    await radio.write(id, join(buffers)).catch(failure => {
      if (failure?.code === NOT_CONNECTED) throw new PrintFailure('The printer is not connected');
      leaveOpen(failure);
    });
  } catch (failure) {
    error('printBluetooth', failure);
    throw failure;
  }
}
