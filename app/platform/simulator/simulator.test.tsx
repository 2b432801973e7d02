/*
 * Drives the real panel in jsdom, from the switch in the drawer to what the application's `device`
 * reports. The panel is started once, and the three tests share it along with its storage, so
 * their order matters: the first closes the drawer, which lets the second open it by the same tab,
 * and the third finds it still open at the device section.
 */
import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { act, fireEvent, screen } from '@testing-library/react';
import { Text } from 'react-native';
import { device } from '../device';

process.env.EXPO_PUBLIC_SIMULATOR = '1';
/**
 * `require` keeps its place after the assignment above, whereas an `import` would be hoisted
 * before it.
 */
const { startSimulator, registerSimulatorSection } = require('.') as typeof import('.');

const press = (name: string) => fireEvent.click(screen.getByTestId(`simulator-${name}`));

beforeAll(async () => {
  window.fetch = jest.fn(); // jsdom has none to put a switch on
  startSimulator();
  await screen.findByTestId('simulator-tab'); // the application comes first
});

it('stays closed until asked for, and makes room for the devices of features', () => {
  expect(screen.queryByRole('dialog')).toBeNull();
  press('tab');
  // `startSimulator` has already registered this title, so the call replaces that section and adds
  // no second tab. `act` lets the render that it causes finish before the next press.
  act(() => registerSimulatorSection('Card terminal', () => <Text>Next answer</Text>));
  press('card-terminal');
  expect(screen.getByText('Next answer')).toBeTruthy();
  fireEvent.keyDown(window, { key: 'Escape' });
  expect(screen.queryByRole('dialog')).toBeNull();
});

it('turns the browser into a terminal, and back', () => {
  jest.spyOn(console, 'error').mockImplementation(() => {}); // jsdom cannot reload
  press('tab');
  press('device');
  press('sunmi-terminal');
  // Typed over the kind's own "SIM-SUNMI-1", to show that an edit outlasts the preset it started
  // from.
  fireEvent.change(screen.getByLabelText('Serial number'), { target: { value: 'SN7' } });
  press('use-this-device');
  expect(device.profile()).toMatchObject({ brand: 'SUNMI', platform: 'android', serialNumber: 'SN7', online: true });
  press('this-browser');
  press('use-this-device');
  expect(device.profile()).toMatchObject({ platform: 'web', serialNumber: null });
});

it('cuts the application off from the network and tells it so', async () => {
  // Port 0 lets the system pick a free one. The header is needed because the page has another
  // origin and could not read the reply otherwise.
  const server = createServer((_, response) => {
    response.setHeader('access-control-allow-origin', '*').end('here');
  }).listen(0, '127.0.0.1');
  await once(server, 'listening');
  const heard: boolean[] = [];
  const stop = device.watchNetwork(({ isConnected }) => heard.push(isConnected));
  const ask = () =>
    new Promise<string>(resolve => {
      // Each call opens a new request, since the address is routed at `open`, by the state of the
      // switch at that moment.
      const request = new XMLHttpRequest();
      request.onload = () => resolve(request.responseText);
      request.onerror = () => resolve('failed');
      request.open('GET', `http://127.0.0.1:${(server.address() as AddressInfo).port}/`);
      request.send();
    });
  expect(await ask()).toBe('here');
  press('network');
  expect(await ask()).toBe('failed');
  press('network');
  expect(await ask()).toBe('here');
  // Two presses give three entries, because the watcher hears the present state first.
  expect(heard).toEqual([true, false, true]);
  stop();
  server.close();
});
