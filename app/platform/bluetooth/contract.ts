export interface FoundDevice {
  /** Its address. */
  id: string;
  /** What it calls itself, if it does. */
  name: string | null;
}

/** The code of a failed `write` of which nothing has left: the printer is off, or too far away. */
export const NOT_CONNECTED = 'ERR_NOT_CONNECTED';

/** Bluetooth LE. A document goes in pieces that the link can carry. */
export interface BleClient {
  /** `PoweredOn`, `PoweredOff`, `Unsupported` and the like. */
  state(): Promise<string>;
  /** Reports what is near, the same device again and again, until it is stopped. */
  startDeviceScan(onDevice: (device: FoundDevice) => void, onError: (failure: unknown) => void): void;
  stopDeviceScan(): void;
  write(deviceId: string, data: Uint8Array): Promise<void>;
  destroy(): Promise<void>;
}

export interface ClassicDevice extends FoundDevice {
  /** The two know each other. */
  bonded: boolean;
}

/** The older Bluetooth, as a serial line. */
export interface ClassicBluetooth {
  getBondedDevices(): Promise<ClassicDevice[]>;
  /** Looks around, and answers what it has found by then. */
  startDiscovery(): Promise<ClassicDevice[]>;
  onDeviceDiscovered(run: (device: ClassicDevice) => void): { remove(): void };
  cancelDiscovery(): Promise<void>;
  /** Makes the two known to each other, with a code if the printer wants one; whether it worked. */
  pairDevice(deviceId: string): Promise<boolean>;
  write(deviceId: string, data: Uint8Array): Promise<void>;
}

export interface BluetoothHardware {
  /** Null where the device or its build has none. */
  bleClient(): BleClient | null;
  classicBluetooth(): ClassicBluetooth | null;
}
