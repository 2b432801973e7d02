/** Bluetooth LE. A document goes in pieces that the link can carry. */
export interface BleClient {
  write(deviceId: string, data: Uint8Array): Promise<void>;
  stopDeviceScan(): void;
  destroy(): Promise<void>;
}

/** The older Bluetooth, as a serial line. */
export interface ClassicBluetooth {
  write(deviceId: string, data: Uint8Array): Promise<void>;
  cancelDiscovery(): Promise<void>;
}

export interface BluetoothHardware {
  /** Null where the device or its build has none. */
  bleClient(): BleClient | null;
  classicBluetooth(): ClassicBluetooth | null;
}
