/*
 * Tells shared code that animations stall with a busy script here.
 */
import type { Motion } from './contract';

export const motion: Motion = { hasOwnThread: false, scrollsWithCarrying: false };
