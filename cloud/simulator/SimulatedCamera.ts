/*
 * Serves a drawing of the car in front of a simulated camera over HTTP, behind digest
 * authentication. A request has to pass admits before its path is looked at, and the answer shows
 * whatever car is set at that moment. The port is 0 until listen has finished, so state gives a
 * usable reference only afterwards.
 */
import { createHash, randomBytes } from 'node:crypto';
import { createServer } from 'node:http';
import type { SeenCar, WashEquipment } from '@/platform/simulator/wash/equipment';
import { listenNear } from './listenNear';

export const CAMERA_LOGIN = { username: 'tunnel', password: 'granby-480' };

const REALM = 'camera';
const PICTURE = /^\/ISAPI\/Streaming\/channels\/101\/picture$/;
const hash = (...parts: string[]) => createHash('md5').update(parts.join(':')).digest('hex');

/** The car as a small drawing, which carries what a person would see in it. */
const draw = (car: SeenCar | null) => `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 320 180">
<rect width="320" height="180" fill="#8d99a6"/><rect y="140" width="320" height="40" fill="#4a5058"/>
${
  car
    ? `<desc>${JSON.stringify(car)}</desc>
<path d="M90 80 L115 40 H205 L230 80 V140 H90 Z" fill="${car.color.toLowerCase()}" stroke="#222"/>
<rect x="110" y="110" width="100" height="22" fill="#fff" stroke="#222"/>
<text x="160" y="127" text-anchor="middle" font-family="monospace" font-size="18">${car.licensePlate}</text>`
    : ''
}
</svg>`;

/** An IP camera at the entrance of the wash, behind a login as real ones are. */
export class SimulatedCamera {
  car: SeenCar | null = null;
  private port = 0;
  /**
   * One nonce lasts as long as the instance; proofs made for another instance fail.
   */
  private readonly nonce = randomBytes(16).toString('hex');
  private readonly server = createServer(({ url = '/', method = 'GET', headers }, response) => {
    if (!this.admits(method, headers.authorization)) {
      response.setHeader('www-authenticate', `Digest realm="${REALM}", qop="auth", nonce="${this.nonce}"`);
      response.writeHead(401).end();
    } else if (!PICTURE.test(url)) response.writeHead(404).end();
    else response.writeHead(200, { 'content-type': 'image/svg+xml' }).end(draw(this.car));
  });

  /** The password itself never travels, only what proves it. */
  private admits(method: string, authorization = '') {
    // Reads pairs such as qop=auth or realm="camera" into an object, with or without quotes.
    // Without a header it stays empty, the nonce does not match, and the caller gets the 401 with
    // the challenge.
    const given = Object.fromEntries([...authorization.matchAll(/(\w+)="?([^",]*)"?/g)].map(([, ...pair]) => pair));
    const { username, password } = CAMERA_LOGIN;
    // The order is that of digest authentication with qop: nonce, count, client nonce, qop, then
    // the hash of method and address. Another order gives another hash.
    const proof = [given.nonce, given.nc, given.cnonce, given.qop, hash(method, given.uri)];
    return given.nonce === this.nonce && given.response === hash(hash(username, REALM, password), ...proof);
  }

  async listen(port: number) {
    this.port = await listenNear(this.server, port);
  }

  state(): WashEquipment['camera'] {
    return { reference: `127.0.0.1:${this.port}`, car: this.car };
  }

  close() {
    this.server.close();
  }
}
