/*
 * Puts the ad rail on a whole screen: the session's owner says whose ads they are, the shape of
 * the window which kind. When the window changes, it renders again, and a new target type makes
 * the rail fetch anew. What it was given itself is passed on untouched.
 */
import { Dimensions } from 'react-native';
import { session } from '@/foundation/session';
import { MediaAdTargetType } from '@/models/media/MediaAd';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import MediaAdRailComponent, { type RailProps } from './MediaAdRailComponent';

type ScreenAdsProps = Pick<RailProps, 'deviceId' | 'navigation' | 'onChange'>;

/** What a business shows on the whole screen of a device that waits for customers, however it is held. */
export default class ScreenAds extends ManagedComponent<ScreenAdsProps> {
  override componentDidMount() {
    const resized = Dimensions.addEventListener('change', () => this.forceUpdate());
    this.releases.add(() => resized.remove());
  }

  override render() {
    const owner = session().getOwner();
    // Only a greater width is landscape: 800 by 800 counts as portrait.
    const { width, height } = Dimensions.get('window');
    return (
      <MediaAdRailComponent
        {...this.props}
        userId={owner?.userId ?? null}
        businessId={owner?.businessId ?? null}
        targetType={width > height ? MediaAdTargetType.LANDSCAPE : MediaAdTargetType.PORTRAIT}
      />
    );
  }
}
