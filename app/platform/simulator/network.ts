import { readProfile, writeProfile } from './profile';

/** Browsers refuse this port at once, so whatever is sent there fails as it does without a network. */
const NOWHERE = '//127.0.0.1:9/';
/** On a device these are installed with the application, and simulated devices are plugged into it. */
const OWN_FILES = /^\/(_expo|assets|simulator)\//;

const openSockets = new Set<WebSocket>();
let isOn = true;

export const isNetworkOn = () => isOn;

export function switchNetwork(on: boolean) {
  isOn = on;
  const { online, ...profile } = readProfile();
  writeProfile(on ? profile : { ...profile, online: false });
  if (!on) for (const socket of openSockets) socket.close();
  window.dispatchEvent(new Event(on ? 'online' : 'offline'));
}

function route(address: string | URL) {
  const { origin, pathname, protocol } = new URL(address, location.href);
  const isOwnFile = origin === location.origin && OWN_FILES.test(pathname);
  return isOn || isOwnFile || !/^(http|ws)s?:$/.test(protocol) ? String(address) : protocol + NOWHERE;
}

/** Puts the switch between the application and the network. */
export function controlNetwork() {
  isOn = readProfile().online !== false;

  const send = window.fetch.bind(window);
  window.fetch = (input, init) => {
    const address = input instanceof Request ? input.url : input;
    return route(address) === String(address) ? send(input, init) : send(route(address));
  };

  const open = XMLHttpRequest.prototype.open;
  XMLHttpRequest.prototype.open = function (method: string, url: string | URL, ...more: [boolean?, string?, string?]) {
    open.call(this, method, route(url), ...(more as [boolean]));
  };

  window.WebSocket = class extends WebSocket {
    constructor(url: string | URL, protocols?: string | string[]) {
      super(route(url), protocols);
      openSockets.add(this);
      this.addEventListener('close', () => openSockets.delete(this));
    }
  };
}
