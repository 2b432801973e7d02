import type { ComponentType } from 'react';

/** A device has hardware of its own, so there is nothing to simulate. */
export function startSimulator() {}

export function registerSimulatorSection(_title: string, _component: ComponentType) {}
