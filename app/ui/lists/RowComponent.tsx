import React from 'react';
import { BasePureComponent } from '../base/BaseComponent';
import { letterScale } from '../base/letters';

/** What a list holds: an entry that knows its height before it is drawn. */
export interface Row {
  /** In letters of the usual size. Whoever makes room for it asks `heightOfRow`. */
  getSize(): number;
  renderComponent(): React.ReactElement;
  /**
   * Names what it shows, as "item 12". A changed row is drawn where the old one stood, and nothing else ever takes its
   * cell under a finger. Without a name the row is known by its place, which suits titles and messages.
   */
  getKey?(): string | undefined;
  /** How many usual rows it takes as long as to draw, where it is more than one. */
  getWeight?(): number;
}

/** With the letters that the person reads. */
export const heightOfRow = (row: Row) => row.getSize() * letterScale();

/**
 * Base of list rows. Screens construct the exported class with its properties and put the instance in a list;
 * to change a row they put a new instance in its place.
 */
export abstract class RowComponent<P = {}> extends BasePureComponent<P> implements Row {
  abstract getSize(): number;
  /** The record among the properties, else the title. */
  getKey(): string | undefined {
    const props = this.props as Record<string, any>;
    for (const name in props) if (props[name]?.id != null) return `${name} ${props[name].id}`;
    return props.title;
  }
  renderComponent(): React.ReactElement {
    return React.createElement(this.constructor as React.ComponentClass<any>, this.props);
  }
}
