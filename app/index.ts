import 'expo'; // it knows how to fetch the files of the screens
import './foundation/store/openEarly';
import { AppRegistry, Platform } from 'react-native';
import { features } from './features';
import { CustomerPresentationRoot } from './features/orders/presentationRoot';
import { sqlite } from './platform/sqlite';
import { provideBusiness } from './shell/business';
import { provideCompanion, provideFeatures } from './shell/features';
import App from './shell/root/App';
import { AppearanceManager } from './ui/base/AppearanceManager';

AppearanceManager.getInstance().initialize();

provideFeatures(features);
provideBusiness(async () => (await import(/* webpackChunkName: 'business' */ './business')).business);

provideCompanion(async () => (await import(/* webpackChunkName: 'companion' */ './companion')).open());

// The hosts that Expo generates for devices start the component of this name.
AppRegistry.registerComponent('main', () => App);
AppRegistry.registerComponent('customerPresentation', () => CustomerPresentationRoot);

/** The simulated devices and the gallery of the UI kit are for whoever works on Tandrel; no release contains them. */
async function openWorkshop() {
  // It stands between the application and the network.
  (await import('./platform/simulator')).startSimulator();
  if (location.pathname !== '/gallery') return;
  const { default: GalleryView } = await import('./ui/gallery/GalleryView');
  AppRegistry.registerComponent('main', () => GalleryView);
}

async function openPage() {
  if (process.env.EXPO_PUBLIC_SIMULATOR === '1') await openWorkshop();
  await sqlite.claim();
  // The engine works in a thread of its own: once it has begun, the first screen is drawn meanwhile.
  setTimeout(() => AppRegistry.runApplication('main', { rootTag: document.getElementById('root') }));
}

if (Platform.OS === 'web') openPage().catch(() => {}); // a second tab is told why it has to wait
