/*
 * Lets a person place a picture behind a frame and answers with the cut that the frame shows.
 * Fingers, wheel and buttons all end in place, which passes the new placing through hold before it
 * becomes state; content draws from that state, and cutOf turns the same state and frame into the
 * answer. The placing is a scale and the distance of the picture's centre from the frame's centre.
 * Callers use ask, and the params must be stored before frame or place is used.
 */
import { Dimensions, type GestureResponderEvent, Image, PanResponder, Text, View } from 'react-native';
import type { Upload } from '@/api/core/forms';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { picker } from '@/foundation/texts/picker';
import { AnswerSheet } from '../../archetypes/AnswerSheet';
import { withAppearance } from '../../base/BaseComponent';
import { FontFamily } from '../../base/FontFamily';
import { COLUMN_WIDTH, theme } from '../../base/theme';
import ButtonComponent from '../../controls/ButtonComponent';
import IconButton from '../../controls/IconButton';
import { type Cut, cutOf, hold, type Placing, type Size } from './cropping';

const texts = textsOf(picker);

interface CropParams {
  picture: Upload & Size;
  /** What the frame stands for, in dots. */
  target: Size;
  round?: boolean;
  /** All of the picture may stand inside the frame, and does so at first. */
  whole?: boolean;
  /**
   * Called when the sheet is dismissed; ask uses it to settle its promise with null.
   */
  onGone: () => void;
}

const MARGIN = 24;
/** Handle, title, buttons and the space between. */
const AROUND = 28 + 40 + 60 + 74;
/**
 * One press or wheel event enlarges by 1.25 or shrinks to 0.8, so one of each cancels out unless
 * hold steps in.
 */
const STEP = 1.25;

const styles = (colors: Palette) => ({
  container: { ...theme(colors).tablet_center, paddingHorizontal: MARGIN, alignItems: 'center' },
  title_text: {
    alignSelf: 'flex-start',
    height: 40,
    fontFamily: FontFamily.special_bold,
    fontSize: 18,
    color: colors.primaryText,
  },
  // White under both palettes: most of what shines through was drawn for paper.
  frame: {
    overflow: 'hidden',
    touchAction: 'none',
    backgroundColor: '#ffffff',
    borderWidth: 1,
    borderColor: colors.borderContent,
  },
  picture: { position: 'absolute' },
  zoom: { height: 60, flexDirection: 'row', alignItems: 'center', gap: 24 },
  button: { width: '100%' },
});

/** The centre of all fingers, and how far they are apart. */
function gripOf({ nativeEvent }: GestureResponderEvent) {
  // Some events carry no list of touches; the event itself then serves as the only finger.
  const touches = nativeEvent.touches?.length ? nativeEvent.touches : [nativeEvent];
  // With one finger the second is the first again, so the centre is that finger and the distance
  // 0. Beyond two, further fingers only change the count.
  const [first, second = first] = touches;
  return {
    fingers: touches.length,
    x: (first.pageX + second.pageX) / 2,
    y: (first.pageY + second.pageY) / 2,
    apart: Math.hypot(first.pageX - second.pageX, first.pageY - second.pageY),
  };
}

/** Moves and enlarges a picture behind a frame; what the frame shows remains. */
class CropSheet extends AnswerSheet<{}, CropParams, Cut, Placing> {
  override state: Placing = { scale: 0, x: 0, y: 0 };
  private params!: CropParams;
  private grip: ReturnType<typeof gripOf> | null = null;

  /** None when the person leaves without a decision. */
  ask(params: Omit<CropParams, 'onGone'>) {
    // A promise settles only once, so a dismissal that follows an answer cannot turn the cut into
    // null.
    return new Promise<Cut | null>(resolve => this.present({ ...params, onGone: () => resolve(null) }, resolve));
  }

  /**
   * The largest size with the target's proportions that fits the window, worked out anew at each
   * read. In a window of 400 by 800, with a column at least that wide, the room is 352 by 478, so
   * a target of 1000 by 500 gives a frame of 352 by 176.
   */
  private get frame(): Size {
    const { width, height } = this.params.target;
    const window = Dimensions.get('window');
    const room = { width: Math.min(window.width, COLUMN_WIDTH) - 2 * MARGIN, height: window.height * 0.85 - AROUND };
    const scale = Math.min(room.width / width, room.height / height);
    return { width: width * scale, height: height * scale };
  }

  /**
   * Works from the state handed to the updater, so two changes in one event build on each other
   * instead of the second replacing the first.
   */
  private place(change: (now: Placing) => Placing) {
    const { picture, whole = false } = this.params;
    this.setState(now => hold(picture, this.frame, whole, change(now)));
  }

  /** The middle of the frame stays where it is. */
  private zoom = (by: number) => this.place(({ scale, x, y }) => ({ scale: scale * by, x: x * by, y: y * by }));

  private hands = PanResponder.create({
    onStartShouldSetPanResponder: () => true,
    // Refuses to hand a drag over to another view that asks for it midway.
    onPanResponderTerminationRequest: () => false,
    onPanResponderGrant: event => {
      this.grip = gripOf(event);
    },
    onPanResponderMove: event => {
      const [before, grip] = [this.grip, gripOf(event)];
      // Stored before the check below, so the next move is measured from the new set of fingers
      // and the picture does not jump when one is added or lifted.
      this.grip = grip;
      // A finger more or less is a new grip.
      if (before?.fingers !== grip.fingers) return;
      this.place(({ scale, x, y }) => ({ scale, x: x + grip.x - before.x, y: y + grip.y - before.y }));
      // A single finger has a distance of 0, which would make the factor NaN. Two fingers going
      // from 100 to 110 apart enlarge by 1.1, on top of the shift just made.
      if (before.apart && grip.apart) this.zoom(grip.apart / before.apart);
    },
  }).panHandlers;

  private wheel = {
    onWheel: ({ deltaY }: { deltaY: number }) => this.zoom(deltaY < 0 ? STEP : 1 / STEP),
  };

  protected override opened(params: CropParams) {
    // Has to come first, as place and frame both read it.
    this.params = params;
    // Starts afresh for each picture: the placing of the one before is dropped, and hold decides
    // what scale 0 becomes.
    this.place(() => ({ scale: 0, x: 0, y: 0 }));
  }

  protected override dismissed({ onGone }: CropParams) {
    onGone();
  }

  private handleOnPressDone = () => {
    const { picture, target } = this.params;
    this.answer(cutOf(picture, this.frame, this.state, target));
  };

  protected override look() {
    // The frame's height is limited to 85% of the window less AROUND, so the sheet with everything
    // in it stays within that 85%.
    return {
      snapPoints: [this.frame.height + AROUND],
      label: texts.picker_crop,
      onEnter: this.handleOnPressDone,
      testID: 'picker-crop',
    };
  }

  protected override content({ picture, round }: CropParams) {
    const { frame } = this;
    const { scale, x, y } = this.state;
    const width = picture.width * scale;
    const height = picture.height * scale;
    // Turns the distance between centres into a corner: a picture drawn 500 wide in a frame of 352
    // with x at 10 has its left edge at -74 + 10 = -64.
    const at = { width, height, left: (frame.width - width) / 2 + x, top: (frame.height - height) / 2 + y };
    return (
      <View style={this.styles.container}>
        <Text style={this.styles.title_text} accessibilityRole="header">
          {texts.picker_crop}
        </Text>
        <View
          style={[this.styles.frame, frame, { borderRadius: round ? frame.width / 2 : 8 }]}
          {...this.hands}
          {...this.wheel}
          testID="picker-crop-frame"
        >
          <Image source={{ uri: picture.uri }} style={[this.styles.picture, at]} aria-hidden />
        </View>
        <View style={this.styles.zoom}>
          <IconButton
            icon="magnify-minus-outline"
            label={texts.picker_farther}
            onPress={() => this.zoom(1 / STEP)}
            testID="picker-crop-farther"
          />
          <IconButton
            icon="magnify-plus-outline"
            label={texts.picker_closer}
            onPress={() => this.zoom(STEP)}
            testID="picker-crop-closer"
          />
        </View>
        <ButtonComponent
          title={texts.word_done}
          onPress={this.handleOnPressDone}
          style={this.styles.button}
          testID="picker-crop-done"
        />
      </View>
    );
  }
}

export default withAppearance(CropSheet, styles);
