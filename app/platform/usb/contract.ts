export interface SerialDevice {
  deviceId: number;
  vendorId: number;
  productId: number;
}

export interface HostDevice extends SerialDevice {
  manufacturerName: string | null;
  productName: string | null;
  deviceName: string | null;
  interfaces: {
    interfaceIndex: number;
    interfaceClass: number;
    endpoints: { address: number; bulkOut: boolean }[];
  }[];
}

export interface HostEndpoint {
  deviceId: number;
  interfaceIndex: number;
  endpointAddress: number;
}

export interface SerialOptions {
  baudRate: number;
  parity: 'none' | 'even' | 'odd';
  dataBits: number;
  stopBits: number;
}

/** An open serial port. Bytes travel as hexadecimal text. */
export interface SerialPort {
  send(hex: string): Promise<void>;
  onReceived(run: (hex: string) => void): { remove(): void };
  close(): Promise<void>;
}

/** What the device itself offers. */
export interface UsbModule {
  listDevices(): Promise<SerialDevice[]>;
  listHostDevicesWithEndpoints(): Promise<HostDevice[]>;
  hasPermission(deviceId: number): Promise<boolean>;
  hasHostPermission(deviceId: number): Promise<boolean>;
  /** Asks the person, unless access is granted already; whether it is granted now. */
  tryRequestPermission(deviceId: number): Promise<boolean>;
  tryRequestHostPermission(deviceId: number): Promise<boolean>;
  openSerialSession(deviceId: number, options: SerialOptions): Promise<SerialPort>;
  hostBulkTransferOut(
    deviceId: number,
    interfaceIndex: number,
    endpointAddress: number,
    data: Uint8Array,
  ): Promise<void>;
}

export interface UsbHardware {
  /** Null on every device but those of Android with the application's own USB access. */
  usbModule(): UsbModule | null;
}
