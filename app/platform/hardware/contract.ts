/** What support asks for when a device misbehaves; null where the platform does not tell. */
interface HardwareDetails {
  buildId: string | null;
  /** From 0 to 1. */
  batteryLevel: number | null;
  carrier: string | null;
  codeName: string | null;
  device: string | null;
  deviceId: string | null;
  deviceType: string | null;
  deviceName: string | null;
  ip: string | null;
  powerState: Record<string, unknown> | null;
  systemName: string | null;
  systemVersion: string | null;
  isEmulator: boolean;
  isLocationEnabled: boolean | null;
  androidId: string | null;
  apiLevel: number | null;
}

export interface Hardware {
  details(): Promise<HardwareDetails>;
  hasCamera(): Promise<boolean>;
  hasPlayServices(): Promise<boolean>;
  /** What the installed build says of its native modules; null when it says nothing. */
  newArchitecture(): boolean | null;
}
