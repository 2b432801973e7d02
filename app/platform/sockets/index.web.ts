/*
 * In a browser, sockets go through the server that delivered the page.
 */
import { bridge } from './bridge';
import type { Sockets } from './contract';

export const sockets: Sockets = bridge(window.location.origin);
