import React from 'react';
import type { ScreenProps } from './ScreenComponent';

/**
 * A screen that begins afresh for each record: whoever asks for another one while it is open gets that, and nothing that
 * she types goes to the one before.
 */
export const pageForEach = <Props extends ScreenProps<any>>(
  Page: new (props: Props) => React.Component<Props>,
  idOf: (params: NonNullable<Props['route']['params']>) => unknown,
) =>
  class extends React.Component<Props> {
    override render() {
      const { params } = this.props.route;
      return <Page key={String(params && idOf(params))} {...this.props} />;
    }
  };
