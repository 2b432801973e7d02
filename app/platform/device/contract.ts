/** What the application knows of the device it runs on. In the browser a simulated one can stand in. */
export interface DeviceProfile {
  /** Stays the same for as long as the application is installed. */
  uniqueId: string;
  /** The installed edition, as `app.tandrel`. */
  applicationId: string;
  version: string;
  buildNumber: string;
  platform: 'ios' | 'android' | 'web';
  /** On Android the API level. */
  platformVersion: string;
  manufacturer: string;
  brand: string;
  model: string;
  tablet: boolean;
  /** Of the hardware, null when it tells none. */
  serialNumber: string | null;
  online: boolean;
  /** Two letters, as `es`. */
  language: string;
  /** Two capital letters, as `DO`; empty when the device names none. */
  country: string;
}

export interface NetworkState {
  isConnected: boolean;
  /** Null while nobody knows. */
  isInternetReachable: boolean | null;
}

export interface Device {
  /** The device as it is now. */
  profile(): DeviceProfile;
  /** Under which others find it on its own network; null where it has none. */
  localAddress(): Promise<string | null>;
  /** Tells the current state at once and every later one, until the returned function is called. */
  watchNetwork(listener: (state: NetworkState) => void): () => void;
}
