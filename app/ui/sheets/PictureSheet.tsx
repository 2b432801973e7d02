/*
 * Shows one picture of a list in a sheet of full height, with a bar to turn, edit, delete and
 * close. The parameters of an opening come from present and are kept by the base class, while the
 * place in the list, the enlargement and the measured space are state of this component. Each
 * change of state updates the sheet, which then draws its content again.
 */
import { Image, type LayoutChangeEvent, ScrollView, Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { texts } from '@/foundation/texts/Localization';
import { withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import IconButton from '../controls/IconButton';
import { Touchable } from '../controls/Touchable';
import { SheetComponent } from './SheetComponent';

interface Pictures {
  title: string;
  /** Their addresses. */
  pictures: string[];
  /** The place of the one to begin with, from 0. */
  at: number;
  /** What somebody has written about the pictures. */
  text?: string;
  /** Leads to the form in which that is changed. */
  onEdit?: () => void;
  /** Asks about the one at that place and takes it away. */
  onDelete?: (at: number) => void;
}

interface State {
  at: number;
  enlarged: boolean;
  width: number;
  height: number;
}

/**
 * How many times the measured space an enlarged picture takes, in width and in height.
 */
const ENLARGED = 2.5;

const styles = (colors: Palette) => ({
  bar: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 12 },
  title: { flex: 1, fontFamily: FontFamily.special_bold, fontSize: 18, color: colors.primaryText, marginLeft: 12 },
  text: { padding: 24, fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
  place: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.secondaryText },
});

/** Pictures one at a time, as large as the screen; a tap brings one nearer, to be read piece by piece. */
class PictureSheet extends SheetComponent<{ testID?: string }, Pictures, State> {
  /**
   * Width and height are 0 until the first layout is reported, so the picture has no extent before
   * that.
   */
  override state: State = { at: 0, enlarged: false, width: 0, height: 0 };

  /**
   * Runs before the sheet is raised, so the first drawing already shows the right picture. The
   * measured size is left alone, since it belongs to the space and not to the picture.
   */
  protected override opened({ at }: Pictures) {
    this.setState({ at, enlarged: false });
  }

  protected override look({ title }: Pictures) {
    return { snapPoints: ['100%' as const], label: title, testID: this.props.testID ?? 'pictures' };
  }

  /**
   * Measures the space left between the bar and the text, and does so again when that changes, as
   * after a rotation.
   */
  private measure = ({ nativeEvent }: LayoutChangeEvent) => {
    const { width, height } = nativeEvent.layout;
    this.setState({ width, height });
  };

  /**
   * Does not check the place itself: the arrows are disabled at both ends, which keeps it between
   * 0 and the last picture. The next picture starts unenlarged.
   */
  private turnTo = (at: number) => this.setState({ at, enlarged: false });

  /**
   * The sheet begins to close first, so it no longer counts as open when the caller's own form or
   * question appears.
   */
  private leaveFor(edit: () => void) {
    this.dismiss();
    edit();
  }

  /**
   * Turning makes sense only with more than one picture, so a single one gets neither arrows nor a
   * count. Places start at 0 but are shown from 1: the first of three reads "1 / 3".
   */
  private renderBar({ title, pictures, onEdit, onDelete }: Pictures) {
    const { at } = this.state;
    return (
      <View style={this.styles.bar}>
        <Text style={this.styles.title} numberOfLines={1} accessibilityRole="header">
          {title}
        </Text>
        {pictures.length > 1 && (
          <>
            <IconButton
              icon="chevron-left"
              label={texts.word_back}
              disabled={at === 0}
              onPress={() => this.turnTo(at - 1)}
              testID="pictures-back"
            />
            <Text style={this.styles.place}>{`${at + 1} / ${pictures.length}`}</Text>
            <IconButton
              icon="chevron-right"
              label={texts.word_next}
              disabled={at === pictures.length - 1}
              onPress={() => this.turnTo(at + 1)}
              testID="pictures-next"
            />
          </>
        )}
        {onEdit && (
          <IconButton
            icon="pencil-outline"
            label={texts.word_edit}
            accent
            onPress={() => this.leaveFor(onEdit)}
            testID="pictures-edit"
          />
        )}
        {onDelete && (
          <IconButton
            icon="trash-can-outline"
            label={texts.word_delete}
            onPress={() => this.leaveFor(() => onDelete(at))}
            testID="pictures-delete"
          />
        )}
        <IconButton icon="close" label={texts.word_close} onPress={this.dismiss} testID="pictures-close" />
      </View>
    );
  }

  /**
   * The outer scroll view moves up and down, the inner one sideways, so an enlarged picture can be
   * reached in both directions. A space of 360 by 600 gives an enlarged image of 900 by 1500,
   * within which "contain" keeps the whole picture visible and in proportion.
   */
  protected override content(params: Pictures) {
    const { at, enlarged, width, height } = this.state;
    const scale = enlarged ? ENLARGED : 1;
    return (
      <>
        {this.renderBar(params)}
        <View style={this.theme.flex_1} onLayout={this.measure}>
          <ScrollView>
            <ScrollView horizontal>
              <Touchable
                activeOpacity={1}
                accessibilityLabel={params.title}
                onPress={() => this.setState({ enlarged: !enlarged })}
                testID="pictures-picture"
              >
                <Image
                  source={{ uri: params.pictures[at] }}
                  style={{ width: width * scale, height: height * scale }}
                  resizeMode="contain"
                />
              </Touchable>
            </ScrollView>
          </ScrollView>
        </View>
        {!!params.text && <Text style={this.styles.text}>{params.text}</Text>}
      </>
    );
  }
}

export default withAppearance(PictureSheet, styles);
