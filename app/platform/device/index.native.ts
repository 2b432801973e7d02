/*
 * Describes the phone or tablet from Expo's modules. The id is found once per run, and the network
 * state is kept in a variable that a listener renews, so `profile` can answer at once without
 * waiting. Watchers get that kept state first and then hear the system directly.
 */
import * as Application from 'expo-application';
import { randomUUID } from 'expo-crypto';
import * as Hardware from 'expo-device';
import { getLocales } from 'expo-localization';
import * as Network from 'expo-network';
import { getItem, setItem } from 'expo-secure-store';
import { Platform } from 'react-native';
import type { Device } from './contract';

const ID = 'tandrel.device-id';

/** Apple's own id arrives late and changes with a new installation; the keychain keeps one from the first start on. */
const keptId = () => {
  const id = getItem(ID) ?? randomUUID();
  setItem(ID, id);
  return id;
};
/** Every call to the server carries it, and the keychain is slow. */
let known: string | null = null;
/**
 * Android's own id is used there, the kept one elsewhere. After the first call the answer comes
 * from memory.
 */
const uniqueId = () => (known ??= Platform.OS === 'android' ? Application.getAndroidId() : keptId());

/**
 * Until the system has answered, the device passes for connected, so an early profile does not
 * call it offline.
 */
let network: Network.NetworkState = { isConnected: true };
const keep = (state: Network.NetworkState) => {
  network = state;
};
Network.addNetworkStateListener(keep);
// A failed question leaves the last known state in place.
Network.getNetworkStateAsync().then(keep, () => {});

export const device: Device = {
  profile: () => {
    const [locale] = getLocales();
    // For `online`, unknown reachability counts as reachable: connected with null or undefined
    // gives true, and only a plain false or a missing connection gives false.
    return {
      uniqueId: uniqueId(),
      applicationId: Application.applicationId ?? '',
      version: Application.nativeApplicationVersion ?? '',
      buildNumber: Application.nativeBuildVersion ?? '',
      platform: Platform.OS === 'ios' ? 'ios' : 'android',
      platformVersion: String(Platform.Version),
      manufacturer: Hardware.manufacturer ?? '',
      brand: Hardware.brand ?? '',
      model: Hardware.modelName ?? '',
      tablet: Hardware.deviceType === Hardware.DeviceType.TABLET,
      // Systems hide it from applications; the terminals' own module tells theirs.
      serialNumber: null,
      online: Boolean(network.isConnected) && network.isInternetReachable !== false,
      language: locale?.languageCode ?? 'en',
      country: locale?.regionCode ?? '',
    };
  },
  localAddress: async () => {
    const address = await Network.getIpAddressAsync();
    // This address stands for having none, which the contract expresses as null.
    return address === '0.0.0.0' ? null : address;
  },
  watchNetwork: listener => {
    const tell = ({ isConnected, isInternetReachable }: Network.NetworkState) =>
      listener({ isConnected: Boolean(isConnected), isInternetReachable: isInternetReachable ?? null });
    // Runs before `watchNetwork` returns, so the listener must be ready to be called at once.
    tell(network);
    const subscription = Network.addNetworkStateListener(tell);
    return () => subscription.remove();
  },
};
