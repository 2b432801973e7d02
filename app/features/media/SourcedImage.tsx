import type { ReactNode } from 'react';
import { error } from '@/foundation/logs/errors';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import { RemoteImage } from '@/ui/parts/RemoteImage';
import { pictureAddress } from './mediaSource';

interface SourcedImageProps {
  address: string | null;
  /** Shown until the picture is here, and when it never comes. */
  children?: ReactNode;
}

/** Fills its parent with a picture that may be for the team alone. */
class SourcedImage extends ManagedComponent<SourcedImageProps, { found: string | null }> {
  override state = { found: null };

  override componentDidMount() {
    this.find();
  }
  override componentDidUpdate({ address }: SourcedImageProps) {
    if (address !== this.props.address) this.find();
  }

  private async find() {
    const { address } = this.props;
    const isCurrent = this.turn('address');
    try {
      const found = address && (await pictureAddress(address));
      if (isCurrent()) this.setState({ found });
    } catch (failure) {
      error('SourcedImage/find', failure);
    }
  }

  override render() {
    return <RemoteImage address={this.state.found}>{this.props.children}</RemoteImage>;
  }
}

export default withAppearance(SourcedImage);
