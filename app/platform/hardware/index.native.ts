/*
 * Gathers what Expo's modules and the native constants tell about the device. Each call asks anew,
 * and what does not apply to the platform or is not asked for stays null. Camera and Play services
 * are judged by the features that Android declares.
 */
import { getAndroidId } from 'expo-application';
import { getPowerStateAsync } from 'expo-battery';
import * as Device from 'expo-device';
import { getIpAddressAsync } from 'expo-network';
import { NativeModules, Platform } from 'react-native';
import type { Hardware } from './contract';

const android = Platform.OS === 'android';

/**
 * Asks for all names at once; one declared feature is enough.
 */
const anyFeature = async (...names: string[]) =>
  (await Promise.all(names.map(name => Device.hasPlatformFeatureAsync(name)))).some(Boolean);

export const hardware: Hardware = {
  details: async () => {
    const power = await getPowerStateAsync();
    // `DeviceType` is a numeric enum that also maps numbers back to names, so a phone gives
    // `phone`, and a missing type gives `unknown`.
    return {
      buildId: Device.osBuildId,
      batteryLevel: power.batteryLevel,
      // Asking for it would cost the permission to read the phone's state.
      carrier: null,
      codeName: Device.osInternalBuildId,
      device: Device.designName,
      deviceId: Device.modelId ?? Device.productName,
      deviceType: Device.DeviceType[Device.deviceType ?? Device.DeviceType.UNKNOWN].toLowerCase(),
      deviceName: Device.deviceName,
      ip: await getIpAddressAsync(),
      powerState: { ...power },
      systemName: Device.osName,
      systemVersion: Device.osVersion,
      isEmulator: !Device.isDevice,
      isLocationEnabled: null,
      androidId: android ? getAndroidId() : null,
      apiLevel: Device.platformApiLevel,
    };
  },
  // Outside Android the answer is true without asking, since these feature names exist only there.
  hasCamera: async () =>
    !android || anyFeature('android.hardware.camera', 'android.hardware.camera2', 'android.hardware.camera.any'),
  // Google's own services declare it on every device that carries them.
  hasPlayServices: async () => android && anyFeature('com.google.android.feature.GOOGLE_BUILD'),
  newArchitecture: () => {
    try {
      // A missing module, method or constant ends as undefined and so as null below, which keeps
      // "not told" apart from a plain false.
      const { NEW_ARCH_ENABLED } = NativeModules.DeviceModule?.getConstants?.() ?? {};
      return typeof NEW_ARCH_ENABLED === 'boolean' ? NEW_ARCH_ENABLED : null;
    } catch (failure) {
      // A failure in the native call is only logged, so that it does not reach whoever asks.
      console.log('DeviceModule.getConstants', failure);
      return null;
    }
  },
};
