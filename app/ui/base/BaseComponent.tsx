import React from 'react';
import type { Palette } from '@/foundation/palette';
import { AppearanceContext, type AppearanceValue } from './AppearanceContext';
import { AppearanceManager } from './AppearanceManager';
import { type Theme, theme } from './theme';

/** Builds a component's named styles from a palette; it may read the window's size besides, and nothing else. */
export type StylesFactory = (colors: Palette) => Record<string, any>;
type ComponentClass = new (props: any) => React.Component<any, any>;

const factories = new WeakMap<object, StylesFactory>();
export const registerStylesFactory = (type: object, factory: StylesFactory) => {
  factories.set(type, factory);
};
export const resolveStylesFactory = (type: object) => factories.get(type);

/** Equal styles stay the same object, so pure children need not draw again; a new theme starts afresh. */
const tables = new WeakMap<Theme, Map<StylesFactory, Record<string, any>>>();
const tableOf = (factory: StylesFactory, colors: Palette) => {
  const fragments = theme(colors);
  let known = tables.get(fragments);
  if (!known) tables.set(fragments, (known = new Map()));
  let styles = known.get(factory);
  if (!styles) known.set(factory, (styles = factory(colors)));
  return styles;
};

// Looked up when they are read: lists build thousands of rows of which few are ever drawn.
const colorsOf = ({ context }: React.Component): Palette =>
  (context as AppearanceValue | null | undefined)?.colors ?? AppearanceManager.getInstance().getColors();

const stylesOf = (component: React.Component): any => {
  for (let type: object | null = component.constructor; type; type = Object.getPrototypeOf(type)) {
    const factory = factories.get(type);
    if (factory) return tableOf(factory, colorsOf(component));
  }
};

/** Base of screens and of components with a state. */
export class BaseComponent<P = {}, S = {}> extends React.Component<P, S> {
  static override contextType: React.Context<any> = AppearanceContext;
  get colors() {
    return colorsOf(this);
  }
  get theme() {
    return theme(this.colors);
  }
  get styles() {
    return stylesOf(this);
  }
}

/** Base of rows and small controls, which draw again only when a property changes. */
export class BasePureComponent<P = {}, S = {}> extends React.PureComponent<P, S> {
  static override contextType: React.Context<any> = AppearanceContext;
  get colors() {
    return colorsOf(this);
  }
  get theme() {
    return theme(this.colors);
  }
  get styles() {
    return stylesOf(this);
  }
}

/** What a component's module exports: the class with its styles, in the colours of the moment. */
export function withAppearance<C extends ComponentClass>(type: C, factory?: StylesFactory): C {
  class WithAppearance extends (type as ComponentClass) {
    static contextType = AppearanceContext;
    static displayName = type.name;
  }
  if (factory) registerStylesFactory(WithAppearance, factory);
  return WithAppearance as unknown as C;
}
