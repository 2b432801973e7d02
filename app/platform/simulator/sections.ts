/*
 * Keeps the panel's sections outside React, in the form that `useSyncExternalStore` takes: a
 * snapshot and a subscription.
 */
import type { ComponentType } from 'react';

export interface Section {
  title: string;
  component: ComponentType;
}

let sections: readonly Section[] = [];
const watchers = new Set<() => void>();

/** Gives a simulated device its place in the panel. */
export function registerSimulatorSection(title: string, component: ComponentType) {
  // Builds a new array, because a changed snapshot is recognised by identity. A known title is
  // replaced and moves to the end.
  sections = [...sections.filter(one => one.title !== title), { title, component }];
  for (const tell of watchers) tell();
}

export const currentSections = () => sections;

export function watchSections(tell: () => void) {
  watchers.add(tell);
  return () => void watchers.delete(tell);
}
