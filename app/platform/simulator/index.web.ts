import { AppRegistry } from 'react-native';
import { ScannerSection } from '../scanner/ScannerSection';
import { TerminalSection } from '../terminal/simulated/TerminalSection';
import { DeviceSection } from './DeviceSection';
import { controlNetwork } from './network';
import { Panel } from './Panel';
import { ReaderSection } from './readers/ReaderSection';
import { registerSimulatorSection } from './sections';
import { WashSection } from './wash/WashSection';

export { registerSimulatorSection };

/** Starts before the application, in builds made with `EXPO_PUBLIC_SIMULATOR=1`; no other build contains it. */
export function startSimulator() {
  controlNetwork();
  registerSimulatorSection('Device', DeviceSection);
  registerSimulatorSection('Card terminal', TerminalSection);
  registerSimulatorSection('Card readers', ReaderSection);
  registerSimulatorSection('Scanner', ScannerSection);
  registerSimulatorSection('Car wash', WashSection);
  // It must not hold up the application. Safari knows no idle time.
  (globalThis.requestIdleCallback ?? setTimeout)(showPanel);
}

function showPanel() {
  const host = document.body.appendChild(document.createElement('div'));
  host.style.cssText = 'position:fixed;inset:0;display:flex;pointer-events:none;z-index:2147483647';
  AppRegistry.registerComponent('simulator', () => Panel);
  AppRegistry.runApplication('simulator', { rootTag: host });
}
