import 'expo'; // it knows how to fetch the files of the screens
import { AppRegistry, Platform } from 'react-native';
import { features } from './features';
import { sqlite } from './platform/sqlite';
import { provideFeatures } from './shell/features';
import { AppearanceManager } from './ui/base/AppearanceManager';

// First of all, since it stands between the application and the network.
if (process.env.EXPO_PUBLIC_SIMULATOR === '1') require('./platform/simulator').startSimulator();

// The first question to the databases starts their engine.
AppearanceManager.getInstance().initialize();

provideFeatures(features);

const roots: Record<string, () => React.ComponentType> = {
  tandrel: () => require('./shell/root/App').default,
};

// The gallery of the UI kit, for whoever works on it; no release contains it.
if (process.env.EXPO_PUBLIC_SIMULATOR === '1') roots.gallery = () => require('./ui/gallery/GalleryView').default;

for (const [name, root] of Object.entries(roots)) AppRegistry.registerComponent(name, () => root());

if (Platform.OS === 'web') {
  const root = location.pathname === '/gallery' && roots.gallery ? 'gallery' : 'tandrel';
  const open = () => AppRegistry.runApplication(root, { rootTag: document.getElementById('root') });
  // The engine works in a thread of its own: once it has begun, the first screen is drawn meanwhile.
  sqlite.claim().then(
    () => setTimeout(open),
    () => {}, // a second tab is told why it has to wait
  );
} else {
  // The hosts that Expo generates start the component of this name.
  AppRegistry.registerComponent('main', () => roots.tandrel());
}
