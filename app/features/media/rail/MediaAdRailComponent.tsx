import { Image, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import type { Palette } from '@/foundation/palette';
import type { MediaAd, MediaAdTargetType } from '@/models/media/MediaAd';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import { FadeIn } from '@/ui/parts/FadeIn';
import { FilmPlayer } from '@/ui/parts/FilmPlayer';
import type { FilmSource } from '@/ui/parts/FilmPlayerProps';
import { mediaSource } from '../mediaSource';
import { MediaAdRailManager, type RailScope } from './MediaAdRailManager';

export interface RailProps {
  userId: number | null;
  businessId: number | null;
  targetType: MediaAdTargetType;
  /** By which ads name this screen, once that is known. */
  deviceId?: string | number | null;
  /** The screen around it. While another one lies above, nothing plays and nothing is counted. */
  navigation?: {
    isFocused(): boolean;
    addListener(event: 'focus' | 'blur', run: () => void): () => void;
  };
  /** Nothing of an ad is cut off, where its place has another shape than a screen. */
  whole?: boolean;
  /** Whether there is anything to see. */
  onChange?: (hasAds: boolean) => void;
  style?: StyleProp<ViewStyle>;
}

/** An ad from the moment in which it comes. The same one may come again, and then begins anew. */
interface Appearance {
  ad: MediaAd;
  source: FilmSource | null;
  number: number;
  /** The number of the first one of those in a row that show the same: they do not fade into each other. */
  layer: number;
}

interface State {
  /** Two while one fades into the next. */
  shown: Appearance[];
  isPaused: boolean;
}

const FADE_MS = 1000;
const HOUR_MS = 60 * 60_000;
const MINUTE_MS = 60_000;

const styles = (colors: Palette) => ({
  container: { overflow: 'hidden' },
  ground: { backgroundColor: colors.primaryBase },
  shade: { backgroundColor: 'rgba(0, 0, 0, 0.2)' },
});

const isVideo = ({ media }: MediaAd) => media?.isVideo() === true;

/** The pictures and films with which a business advertises, one after the other over the whole of its place. */
class MediaAdRailComponent extends ManagedComponent<RailProps, State> {
  override state: State = { shown: [], isPaused: this.props.navigation?.isFocused() === false };
  private readonly rail = MediaAdRailManager.getInstance();
  private scope: RailScope | null = null;
  private timer?: ReturnType<typeof setTimeout>;
  /** What is to come once its time is over. */
  private next: { run: () => void; ms: number } | null = null;

  override componentDidMount() {
    this.listen(EventType.MEDIA_AD_RAIL_CHANGED, this.handleMediaAdRailChanged);
    const { navigation } = this.props;
    if (navigation) {
      this.releases.add(navigation.addListener('focus', () => this.pause(false)));
      this.releases.add(navigation.addListener('blur', () => this.pause(true)));
    }
    void this.initialize();
  }

  /** Which device this is, and how it is held, may turn out later. */
  override componentDidUpdate(before: RailProps) {
    const names = ['userId', 'businessId', 'targetType', 'deviceId'] as const;
    if (names.some(name => before[name] !== this.props[name])) void this.initialize();
  }

  override componentWillUnmount() {
    super.componentWillUnmount();
    clearTimeout(this.timer);
    void this.rail.release(this.scope);
  }

  // Time -----------------------------------------------------------------------------------------------------------------

  private wait(ms: number, run: () => void) {
    clearTimeout(this.timer);
    this.next = { run, ms };
    if (!this.state.isPaused) this.timer = setTimeout(run, ms);
  }

  private pause(isPaused: boolean) {
    if (isPaused === this.state.isPaused) return;
    clearTimeout(this.timer);
    this.setState({ isPaused }, () => {
      if (!isPaused && this.next) this.wait(this.next.ms, this.next.run);
    });
  }

  // What comes next --------------------------------------------------------------------------------------------------------

  private async initialize() {
    const isCurrent = this.turn('ads');
    const { userId, businessId, targetType, deviceId } = this.props;
    const loaded = this.rail.initialize(userId, businessId, targetType, deviceId);
    this.scope = this.rail.scope;
    await loaded;
    if (isCurrent()) await this.loadAd();
  }

  handleMediaAdRailChanged = async () => {
    const isCurrent = this.turn('ads');
    await this.rail.reloadAdsFromServer();
    if (isCurrent()) await this.loadAd();
  };

  private loadAd = async () => {
    if (this.state.isPaused) return this.wait(0, this.loadAd);
    const isCurrent = this.turn('ads');
    const ad = await this.rail.confirmDisplayedAd();
    const source = ad && (await this.sourceOf(ad));
    if (!isCurrent()) return;
    if (ad) return this.show(ad, source);
    this.setState({ shown: [] });
    this.props.onChange?.(false);
    this.wait(this.rail.isKnown() ? HOUR_MS : MINUTE_MS, this.loadAd);
  };

  private async sourceOf({ media }: MediaAd) {
    const address = media?.isVideo() ? media.getPlaybackUrl() : (media?.getPlaybackUrl() ?? media?.getImageUrl());
    try {
      return address ? await mediaSource(address) : null;
    } catch (failure) {
      error('MediaAdRailComponent/sourceOf', failure);
      return null;
    }
  }

  private show(ad: MediaAd, source: FilmSource | null) {
    const before = this.state.shown.at(-1);
    const isSame = !!before && before.ad.mediaId === ad.mediaId;
    const number = (before?.number ?? 0) + 1;
    const appearance = { ad, source, number, layer: isSame ? before.layer : number };
    this.setState({ shown: before && !isSame ? [before, appearance] : [appearance] });
    this.later(FADE_MS, () =>
      this.setState(({ shown }) => (shown.at(-1) === appearance ? { shown: [appearance] } : null)),
    );
    this.props.onChange?.(true);
    this.preloadNextAd();
    const isAlone = this.rail.getAdsCount() <= 1;
    if (isVideo(ad) && source && !isAlone) {
      clearTimeout(this.timer);
      this.next = null;
    } else this.wait(this.rail.getRotationIntervalMs(), this.rotateAd);
  }

  /** Its picture is here before it is seen. */
  private preloadNextAd() {
    const next = this.rail.getUpcomingAd();
    const address = next && !isVideo(next) && next.media?.getPlaybackUrl();
    if (address) Image.prefetch(address).catch(() => {});
  }

  private rotateAd = async () => {
    if (this.rail.getAdsCount() > 1) return this.loadAd();
    const isCurrent = this.turn('ads');
    if (this.rail.shouldReloadAds()) await this.rail.loadMediaAds();
    if (!isCurrent()) return;
    // Alone it stays on screen until there is something else.
    const [next, shown] = [this.rail.getUpcomingAd(), this.state.shown.at(-1)?.ad];
    const isSame = this.rail.getAdsCount() === 1 && next?.id === shown?.id && next?.mediaId === shown?.mediaId;
    if (isSame) this.wait(this.rail.getRotationIntervalMs(), this.rotateAd);
    else await this.loadAd();
  };

  /** A film that cannot be played makes room as a picture does. */
  handleVideoError = (failure: unknown) => {
    error('MediaAdRailComponent/handleVideoError', failure);
    this.wait(this.rail.getRotationIntervalMs(), this.rotateAd);
  };

  // What is seen -----------------------------------------------------------------------------------------------------------

  private renderCreative({ ad, source, number }: Appearance, isCurrent: boolean) {
    if (!source) return null;
    const { whole } = this.props;
    if (!isVideo(ad))
      return (
        <Image
          source={source}
          style={StyleSheet.absoluteFill}
          resizeMode={whole ? 'contain' : 'cover'}
          testID={`media-ad-${ad.id}`}
        />
      );
    return (
      <View style={StyleSheet.absoluteFill} testID={`media-ad-${ad.id}`}>
        <FilmPlayer
          key={number}
          source={source}
          ambient
          whole={whole}
          loop={this.rail.getAdsCount() <= 1}
          paused={this.state.isPaused || !isCurrent}
          onEnd={this.loadAd}
          onError={this.handleVideoError}
        />
      </View>
    );
  }

  override render() {
    const { shown } = this.state;
    if (!shown.length) return null;
    return (
      <View
        style={[StyleSheet.absoluteFill, this.styles.container, this.props.style]}
        aria-hidden
        onTouchStart={this.rail.noteTouch}
        onPointerDown={this.rail.noteTouch}
        testID="media-ad-rail"
      >
        {shown.map(appearance => (
          <FadeIn
            key={appearance.layer}
            to={1}
            duration={FADE_MS}
            style={[StyleSheet.absoluteFill, this.styles.ground]}
          >
            {this.renderCreative(appearance, appearance === shown.at(-1))}
          </FadeIn>
        ))}
        <View style={[StyleSheet.absoluteFill, this.styles.shade]} />
      </View>
    );
  }
}

export default withAppearance(MediaAdRailComponent, styles);
