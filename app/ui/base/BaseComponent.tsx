import React from 'react';
import type { Palette } from '@/foundation/palette';
import { isTabletHorizontal } from '@/shell/session/screen';
import { AppearanceContext, type AppearanceValue } from './AppearanceContext';
import { AppearanceManager } from './AppearanceManager';
import { growWithLetters } from './growWithLetters';
import { type Theme, theme } from './theme';

/** Builds a component's named styles from a palette; it may read the window's size besides, and nothing else. */
type StylesFactory = (colors: Palette) => Record<string, any>;
type ComponentClass = new (props: any) => React.Component<any, any>;

const factories = new WeakMap<object, StylesFactory>();
/** For classes that others extend; `withAppearance` does it for what a screen draws. */
export const registerStylesFactory = (type: object, factory: StylesFactory) => {
  factories.set(type, factory);
};

type Styles = Record<string, any> | undefined;

/** A class adds to the styles of its parents, and replaces those of the same name. */
const buildStyles = (type: object | null, colors: Palette): Styles => {
  if (!type) return undefined;
  const inherited = buildStyles(Object.getPrototypeOf(type), colors);
  const own = factories.get(type)?.(colors);
  return inherited && own ? { ...inherited, ...own } : (own ?? inherited);
};

/** Equal styles stay the same object, so pure children need not draw again; a new theme starts afresh. */
const tables = new WeakMap<Theme, Map<object, Styles>>();

// Looked up when they are read: lists build thousands of rows of which few are ever drawn.
const colorsOf = ({ context }: React.Component): Palette =>
  (context as AppearanceValue | null | undefined)?.colors ?? AppearanceManager.getInstance().getColors();

const stylesOf = (component: React.Component): any => {
  const type = component.constructor;
  const colors = colorsOf(component);
  const fragments = theme(colors);
  let known = tables.get(fragments);
  if (!known) tables.set(fragments, (known = new Map()));
  if (!known.has(type)) known.set(type, growWithLetters(buildStyles(type, colors)));
  return known.get(type);
};

const isWide = ({ context }: React.Component): boolean =>
  (context as AppearanceValue | null | undefined)?.wide ?? isTabletHorizontal();
const isInPanel = ({ context }: React.Component): boolean =>
  (context as AppearanceValue | null | undefined)?.panel === true;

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
  /** On a tablet held sideways, which has room for two panes. */
  get wide() {
    return isWide(this);
  }
  get inPanel() {
    return isInPanel(this);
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
  get wide() {
    return isWide(this);
  }
  get inPanel() {
    return isInPanel(this);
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
