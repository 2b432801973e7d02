import React from 'react';
import type { Palette } from '@/foundation/palette';
import { AppearanceContext, type AppearanceValue } from './AppearanceContext';
import { AppearanceManager } from './AppearanceManager';
import { type Theme, theme } from './theme';

/** Builds a component's named styles from a palette; it may read the window's size besides, and nothing else. */
export type StylesFactory = (colors: Palette) => Record<string, any>;
type ComponentClass = new (props: any) => React.Component<any, any>;
interface Dressed {
  context?: unknown;
  colors: Palette;
  theme: Theme;
  styles: any;
}

const factories = new WeakMap<object, StylesFactory>();
export const registerStylesFactory = (type: object, factory: StylesFactory) => {
  factories.set(type, factory);
};
export const resolveStylesFactory = (type: object) => factories.get(type);

/** Equal styles stay the same object, so pure children need not draw again; a new theme starts afresh. */
const tables = new WeakMap<Theme, Map<StylesFactory, Record<string, any>>>();
const tableOf = (factory: StylesFactory, colors: Palette, fragments: Theme) => {
  let known = tables.get(fragments);
  if (!known) tables.set(fragments, (known = new Map()));
  let styles = known.get(factory);
  if (!styles) known.set(factory, (styles = factory(colors)));
  return styles;
};

function dress(component: Dressed, factory?: StylesFactory) {
  const colors = (component.context as AppearanceValue | null)?.colors ?? AppearanceManager.getInstance().getColors();
  component.colors = colors;
  component.theme = theme(colors);
  if (factory) component.styles = tableOf(factory, colors, component.theme);
}

/** Base of screens and of components with a state. Subclasses never declare these three fields again. */
export class BaseComponent<P = {}, S = {}> extends React.Component<P, S> {
  static override contextType: React.Context<any> = AppearanceContext;
  colors!: Palette;
  theme!: Theme;
  styles: any;
  constructor(props: P) {
    super(props);
    dress(this, resolveStylesFactory(this.constructor));
  }
}

/** Base of rows and small controls, which draw again only when a property changes. */
export class BasePureComponent<P = {}, S = {}> extends React.PureComponent<P, S> {
  static override contextType: React.Context<any> = AppearanceContext;
  colors!: Palette;
  theme!: Theme;
  styles: any;
  constructor(props: P) {
    super(props);
    dress(this, resolveStylesFactory(this.constructor));
  }
}

/** What a component's module exports: the class in the colours of the moment, at every render. */
export function withAppearance<C extends ComponentClass>(type: C, factory?: StylesFactory): C {
  class WithAppearance extends (type as ComponentClass) {
    static contextType = AppearanceContext;
    static displayName = type.name;
    constructor(props: any) {
      super(props);
      dress(this as unknown as Dressed, factory);
    }
    override render() {
      dress(this as unknown as Dressed, factory);
      return super.render();
    }
  }
  if (factory) registerStylesFactory(WithAppearance, factory);
  return WithAppearance as unknown as C;
}
