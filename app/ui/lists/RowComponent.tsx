import React from 'react';
import { BasePureComponent } from '../base/BaseComponent';

/** What a list holds: an entry that knows its height before it is drawn. */
export interface Row {
  getSize(): number;
  renderComponent(): React.ReactElement;
}

/**
 * Base of list rows. Screens construct the exported class with its properties and put the instance in a list;
 * to change a row they put a new instance in its place.
 */
export abstract class RowComponent<P = {}> extends BasePureComponent<P> implements Row {
  abstract getSize(): number;
  renderComponent(): React.ReactElement {
    return React.createElement(this.constructor as React.ComponentClass<any>, this.props);
  }
}
