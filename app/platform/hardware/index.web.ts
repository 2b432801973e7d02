/*
 * Answers with the little that a browser tells about its hardware; the rest is null or a fixed
 * value.
 */
import type { Hardware } from './contract';

interface BatteryManager {
  level: number;
  charging: boolean;
}

export const hardware: Hardware = {
  details: async () => {
    // Only some browsers tell.
    const { getBattery } = navigator as { getBattery?: () => Promise<BatteryManager> };
    // Taken off `navigator`, the method would lose its receiver and fail, so `call` gives it back.
    // Browsers without it yield null, and then level and power state are null too.
    const battery = (await getBattery?.call(navigator)) ?? null;
    return {
      buildId: null,
      batteryLevel: battery?.level ?? null,
      carrier: null,
      codeName: null,
      device: null,
      deviceId: null,
      deviceType: null,
      deviceName: null,
      ip: null,
      powerState: battery && { charging: battery.charging },
      systemName: navigator.platform,
      systemVersion: null,
      isEmulator: false,
      isLocationEnabled: null,
      androidId: null,
      apiLevel: null,
    };
  },
  hasCamera: async () => {
    // `mediaDevices` is missing on pages without a secure origin; that counts as having no camera.
    const devices = (await navigator.mediaDevices?.enumerateDevices()) ?? [];
    return devices.some(device => device.kind === 'videoinput');
  },
  hasPlayServices: async () => false,
  newArchitecture: () => null,
};
