/*
 * Shows slides side by side, moves on after a while and starts over at the end without a visible
 * break. State holds the page, counted without the copies, and the measured size of the pager; the
 * scroll view appears only once that size is known. Timer and dots both scroll through moveTo, and
 * each scroll, also one by hand, ends in handlePagerEnd, which sets the page and starts the timer
 * again. At least one slide is needed, as render reads the current one's title.
 */
import React from 'react';
import { type LayoutChangeEvent, type NativeScrollEvent, ScrollView, Text, View } from 'react-native';
import { textsOf } from '@/foundation/texts/Localization';
import { onboarding } from '@/foundation/texts/onboardings/onboarding';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import { scrolledByKeys } from '@/ui/base/scrolledByKeys';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';
import styles from './OnboardingWelcomeView.styles';

const texts = textsOf(onboarding);

interface Slide {
  key: string;
  icon: string;
  title: string;
  subtitle: string;
}

/**
 * The page counts real slides from 0. Width and height stay 0 until the first layout.
 */
interface State {
  page: number;
  pageWidth: number;
  pageHeight: number;
}

const SHOWN_MS = 6000;
/** In a lower window the words need all the room. */
const PLATE_FROM = 230;
/** Browsers do not tell when a scroll has ended: it has once nothing moves for this long. */
const STILL_MS = 120;

/** Slides without an end: a copy of the last one stands before the first, and the other way round. */
class SlidePager extends ManagedComponent<{ slides: Slide[] }, State> {
  override state: State = { page: 0, pageWidth: 0, pageHeight: 0 };
  private scroll = React.createRef<ScrollView>();

  override componentDidMount() {
    this.startPager();
  }

  /** Goes on by itself until the next slide is shown, by whatever hand. */
  startPager() {
    // Taking a new turn comes first, and the check it returns is asked when the timer fires, so
    // that a timer from an earlier start does not scroll as well.
    const current = this.turn('advance');
    // Whoever asks the system for less motion gets no automatic change; dots and swipes still
    // work. Where matchMedia does not exist, the chain gives undefined and the timer is set.
    if (globalThis.matchMedia?.('(prefers-reduced-motion: reduce)').matches) return;
    // After the last slide this goes one too far on purpose: page 3 of three slides is the copy of
    // the first.
    this.later(SHOWN_MS, () => current() && this.moveTo(this.state.page + 1));
  }

  /**
   * The copy in front shifts everything by one page: with a width of 400, page 0 lies at 400 and
   * page 2 at 1200.
   */
  private moveTo(page: number, animated = true) {
    this.scroll.current?.scrollTo({ x: (page + 1) * this.state.pageWidth, animated });
  }

  scrollToPage = (page: number) => this.moveTo(page);

  handlePagerLayout = ({ nativeEvent }: LayoutChangeEvent) => {
    const { width, height } = nativeEvent.layout;
    // The offset depends on the width, so after a rotation or a resize the old one would show
    // parts of two slides. The move waits for the callback, when the scroll view has been rendered
    // with the new width, and is not animated.
    this.setState({ pageWidth: width, pageHeight: height }, () => this.moveTo(this.state.page, false));
  };

  handleOnScroll = ({ nativeEvent }: { nativeEvent: NativeScrollEvent }) => {
    // Every scroll event takes the turn anew, so only the last of a series, once still, gets as
    // far as handlePagerEnd.
    const still = this.turn('scroll');
    this.later(STILL_MS, () => still() && this.handlePagerEnd(nativeEvent.contentOffset.x));
  };

  /** From a copy it jumps, unseen, to the slide itself. */
  handlePagerEnd = (offset: number) => {
    const { slides } = this.props;
    const { pageWidth } = this.state;
    // Without a width the division below would give no usable place.
    if (!pageWidth) return;
    const place = Math.round(offset / pageWidth) - 1;
    // Adding the length keeps the remainder from going negative. With three slides, place -1, the
    // copy in front, becomes 2, and place 3, the copy behind, becomes 0; places 0 to 2 stay as
    // they are.
    const page = (place + slides.length) % slides.length;
    if (page !== place) this.moveTo(page, false);
    if (page !== this.state.page) this.setState({ page });
    this.startPager();
  };

  /**
   * Here place counts within the loop, copies included, so the current slide is at page + 1 and
   * all others are hidden from screen readers. The key needs the place too, because the first and
   * last slides occur twice.
   */
  renderSlide({ key, icon, title, subtitle }: Slide, place: number) {
    const { page, pageWidth: width, pageHeight: height } = this.state;
    return (
      <View key={`${key}-${place}`} style={[this.styles.slide, { width, height }]} aria-hidden={place !== page + 1}>
        {height > PLATE_FROM && (
          <View style={this.styles.plate}>
            <Icon name={icon} size={44} color={this.colors.primaryAccent} />
          </View>
        )}
        <Text style={this.styles.title_text}>{title}</Text>
        <Text style={this.styles.subtitle_text}>{subtitle}</Text>
      </View>
    );
  }

  override render() {
    const { slides } = this.props;
    const { page, pageWidth, pageHeight } = this.state;
    // Three slides A, B, C become C, A, B, C, A. The initial contentOffset of one page width
    // therefore starts at A and not at the copy of C.
    const loop = [slides[slides.length - 1], ...slides, slides[0]];
    return (
      <>
        <View style={this.styles.pager} onLayout={this.handlePagerLayout}>
          {pageWidth > 0 && pageHeight > 0 && (
            <ScrollView
              ref={this.scroll}
              horizontal
              {...scrolledByKeys(slides[page].title)}
              pagingEnabled
              bounces={false}
              showsHorizontalScrollIndicator={false}
              scrollEventThrottle={16}
              contentOffset={{ x: pageWidth, y: 0 }}
              onScroll={this.handleOnScroll}
            >
              {loop.map((slide, place) => this.renderSlide(slide, place))}
            </ScrollView>
          )}
        </View>
        <View style={this.styles.dots}>
          {slides.map(({ key }, place) => (
            <Touchable
              key={key}
              style={this.styles.dot_area}
              accessibilityLabel={texts.formatString(texts.onboarding_welcome_page, place + 1)}
              aria-current={place === page ? 'page' : undefined}
              onPress={() => this.scrollToPage(place)}
              testID={`onboarding-welcome-dot-${place}`}
            >
              <View style={[this.styles.dot, place === page && this.styles.dot_current]} />
            </Touchable>
          ))}
        </View>
      </>
    );
  }
}

export default withAppearance(SlidePager, styles);
