import { NavigationContext } from '@react-navigation/native';
import React from 'react';
import { Animated, Text, View } from 'react-native';
import { type EventPayload, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { texts } from '@/foundation/texts/Localization';
import { motion } from '@/platform/motion';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '../base/BaseComponent';
import { ManagedComponent } from '../base/ManagedComponent';
import ButtonComponent from '../controls/ButtonComponent';
import { Touchable } from '../controls/Touchable';
import { FitText } from '../parts/FitText';
import { Icon } from '../parts/Icon';
import { Sheet } from '../sheets/Sheet';
import styles, { getCheckSize } from './ActionResultComponent.styles';

interface ActionResultProps {
  /** After how many milliseconds it closes by itself; without it, only a person closes it. */
  timeout?: number;
  /** How the screen goes on: once, after the sheet has gone, unless the person has moved to another screen meanwhile. */
  onTimeout?: () => void;
  /** Runs as soon as the result is told. */
  onStart?: () => void;
  /** Runs at the end in any case. */
  onPress?: () => void;
}

export interface ResultOptions {
  /** Runs the same course without showing anything. */
  headless?: boolean;
  /** What somebody has to read now, in the largest letters. The sheet waits until she has. */
  figure?: string;
  /** What somebody has to do besides. The sheet waits for her. */
  note?: string;
  /** A way on that needs no second press elsewhere; `onPress` comes before the screen goes on. */
  button?: ResultButton;
  /** Something to do first, once, while the result stays. The sheet waits for whoever wants it. */
  aside?: ResultButton;
}

interface ResultButton {
  title: string;
  /** What fails can be tried again. */
  onPress?: () => unknown;
}

interface Presentation {
  /** Another screen lay in front when this came: nobody is called away from it. */
  isLate: boolean;
  /** Whether the screen goes on afterwards. */
  continues: boolean;
  screen?: string | null;
  timer?: ReturnType<typeof setTimeout>;
}

interface State extends Omit<ResultOptions, 'headless'> {
  text: string | null;
  /** What stands aside has been done. */
  isDone: boolean;
}

/** Says that something has been done, and then lets the screen go on. Whatever happens to it, the screen does go on. */
class ActionResultComponent extends ManagedComponent<ActionResultProps, State> {
  override state: State = { text: null, isDone: false };
  private sheet = React.createRef<Sheet>();
  private presentation: Presentation | null = null;
  private rise = new Animated.Value(0);
  /** Of the screen in which it stands. */
  private navigation?: React.ContextType<typeof NavigationContext>;

  override componentDidMount() {
    this.listen(EventType.NAVIGATION_SCREEN_CHANGED, this.handleNavigationScreenChanged);
  }

  /** While one result is shown, a second is not. On another screen that was opened meanwhile only a figure is. */
  present(text: string | null = null, { headless, figure, note, button, aside }: ResultOptions = {}) {
    if (this.presentation) return;
    const isLate = this.navigation?.isFocused() === false;
    const isHeadless = headless || (isLate && !figure && !note);
    const screen = isHeadless ? undefined : ApplicationManager.getInstance().getActiveNavigationRouteName();
    const presentation: Presentation = { isLate, continues: true, screen };
    this.presentation = presentation;
    // Its button leads on from the screen that has been left.
    const content = { text, figure, note, button: isLate ? undefined : button, aside, isDone: false };
    if (!isHeadless) this.show(presentation, content);
    this.run('onStart', this.props.onStart);
    const { timeout = 0 } = this.props;
    if (timeout > 0 && !figure && !note && !aside) this.startTimer(presentation, timeout);
    else if (isHeadless) this.closeModal(false);
  }

  /** It outlives the component: whoever waits for the end hears of it. */
  private startTimer(presentation: Presentation, timeout: number) {
    clearTimeout(presentation.timer);
    presentation.timer = setTimeout(() => this.closeModal(true), timeout);
  }

  presentHeadless() {
    this.present(null, { headless: true });
  }

  private show(presentation: Presentation, content: State) {
    this.setState(content, () => {
      // Somebody may have gone on before it was drawn.
      if (this.presentation !== presentation) return;
      this.sheet.current?.present(() => this.finish(presentation));
      // A slow device has only now drawn what is to be read.
      if (presentation.timer) this.startTimer(presentation, this.props.timeout!);
    });
    this.rise.setValue(0);
    Animated.spring(this.rise, { toValue: 1, friction: 7, useNativeDriver: motion.hasOwnThread }).start();
  }

  closeModal(continues = false) {
    const { presentation } = this;
    if (!presentation) return;
    presentation.continues = continues;
    // Not when the sheet is gone: the next result may come while it is still sinking.
    this.finish(presentation);
    if (this.sheet.current?.isOpen) this.sheet.current.dismiss();
  }

  private finish(presentation: Presentation) {
    if (this.presentation !== presentation) return;
    this.presentation = null;
    clearTimeout(presentation.timer);
    if (presentation.continues && !presentation.isLate) this.run('onTimeout', this.props.onTimeout);
    this.run('onPress', this.props.onPress);
  }

  private run(step: string, callback?: () => unknown) {
    try {
      return callback?.();
    } catch (failure) {
      error(`ActionResultComponent/${step}`, failure);
    }
  }

  handleNavigationScreenChanged = ({ screen }: EventPayload<'NAVIGATION_SCREEN_CHANGED'>) => {
    const shownOn = this.presentation?.screen;
    if (shownOn && screen && screen !== shownOn) this.closeModal(false);
  };

  handleOnPressClose = () => this.closeModal(true);

  handleOnPressButton = () => {
    if (!this.presentation) return;
    this.run('button', this.state.button?.onPress);
    this.closeModal(true);
  };

  handleOnPressAside = () => {
    if (this.state.isDone) return;
    this.setState({ isDone: true });
    Promise.resolve(this.run('aside', this.state.aside?.onPress)).catch(() => this.setState({ isDone: false }));
  };

  renderButtons() {
    const { button, aside, isDone } = this.state;
    if (!button && !aside) return null;
    return (
      <View style={this.styles.buttons}>
        {aside && (
          <ButtonComponent
            title={aside.title}
            onPress={this.handleOnPressAside}
            inverse
            disabled={isDone}
            style={this.styles.button}
            buttonStyle={this.styles.button_surface}
            testID="action-result-aside"
          />
        )}
        <ButtonComponent
          title={button?.title ?? texts.word_done}
          onPress={this.handleOnPressButton}
          style={this.styles.button}
          buttonStyle={this.styles.button_surface}
          testID="action-result-button"
        />
      </View>
    );
  }

  renderText() {
    const { text } = this.state;
    return !!text && <Text style={this.styles.text}>{text}</Text>;
  }

  renderContent = () => {
    const { figure, note } = this.state;
    const translateY = this.rise.interpolate({ inputRange: [0, 1], outputRange: [16, 0] });
    return (
      <View style={this.styles.container}>
        <Touchable
          style={this.styles.close}
          hitSlop={8}
          onPress={this.handleOnPressClose}
          accessibilityLabel={texts.word_close}
          testID="action-result-close"
        >
          <Icon name="close" size={28} color={this.colors.iconPrimary} />
        </Touchable>
        {!figure && this.renderText()}
        <Animated.View
          style={[this.styles.circle, !!figure && this.styles.circle_beside_figure, { transform: [{ translateY }] }]}
        >
          <Icon name="check" size={getCheckSize(!!figure)} color={this.colors.textOnDark} />
        </Animated.View>
        {!!figure && this.renderText()}
        {!!figure && (
          <FitText style={this.styles.figure_text} testID="action-result-figure">
            {figure}
          </FitText>
        )}
        {!!note && (
          <Text style={this.styles.note} numberOfLines={3}>
            {note}
          </Text>
        )}
        {this.renderButtons()}
      </View>
    );
  };

  override render() {
    const { text, figure } = this.state;
    return (
      <NavigationContext.Consumer>
        {navigation => {
          this.navigation = navigation;
          return (
            <Sheet
              ref={this.sheet}
              snapPoints={[420]}
              label={[text, figure].filter(Boolean).join(' ') || texts.word_done}
              enableContentPanning
              onEnter={this.handleOnPressButton}
              testID="action-result"
            >
              {this.renderContent}
            </Sheet>
          );
        }}
      </NavigationContext.Consumer>
    );
  }
}

export default withAppearance(ActionResultComponent, styles);
