/*
 * Tells shared code that animations outlast a busy script here.
 */
import type { Motion } from './contract';

export const motion: Motion = { hasOwnThread: true, scrollsWithCarrying: true };
