/*
 * Offers a card for each source a caller allows and hands back one file. A tap on a card runs
 * through permission, the system's own picker and, for photos and pictures, the crop sheet and the
 * cut, unless the original is to be kept. Each step is awaited while the sheet stays open, so the
 * outcome counts only if the sheet is still open at the end. An answer is marked before the sheet
 * is dismissed, and the closing reads that mark to decide whether the caller hears of a dismissal.
 */
import React from 'react';
import { Platform, Text, View } from 'react-native';
import type { Upload } from '@/api/core/forms';
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { error } from '@/foundation/logs/errors';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { picker } from '@/foundation/texts/picker';
import { withAppearance } from '../../base/BaseComponent';
import { FontFamily } from '../../base/FontFamily';
import { isLiteFocus } from '../../base/LitePalette';
import { theme } from '../../base/theme';
import LinkButtonComponent from '../../controls/LinkButtonComponent';
import OptionCardComponent from '../../controls/OptionCardComponent';
import PermissionRequestComponent, { Permissions } from '../../dialogs/PermissionRequestComponent';
import { SheetComponent } from '../SheetComponent';
import CropSheet from './CropSheet';
import { cut, type PickerType, pick } from './files';

const texts = textsOf(picker);

interface PickerSelectorProps {
  title: string;
  /** A picture that lies there already: no camera. */
  onlyImage?: boolean;
  allowVideo?: boolean;
  allowDocuments?: boolean;
  /** There is a file that can be taken away. */
  showRemove?: boolean;
  /** As it was taken, without cropping. */
  keepOriginalMedia?: boolean;
  cropWidth?: number;
  cropHeight?: number;
  cropperCircleOverlay?: boolean;
  /** Nothing of the picture needs to be cropped away: for logos. */
  cropWhole?: boolean;
  onPickerResolved: (file: Upload) => void;
  /** It closed without a file, and without removing one. */
  onPickerDismissed?: () => void;
  onRemove?: () => void;
  testID?: string;
}

/**
 * The sheet's height is added up from these three and never measured, so a change to the layout
 * needs a change here. The title itself takes 30; the container's gap of 10 makes up the rest.
 */
const TITLE_HEIGHT = 40;
const CARD_HEIGHT = 110;
const REMOVE_HEIGHT = 50;

const styles = (colors: Palette) => ({
  container: { ...theme(colors).tablet_center, paddingHorizontal: 24, gap: 10 },
  title_text: {
    height: TITLE_HEIGHT - 10,
    fontFamily: FontFamily.special_bold,
    fontSize: 17,
    color: colors.primaryText,
  },
});

/**
 * As a Record over PickerType, it does not compile when a new type has no icon.
 */
const icons: Record<PickerType, string> = {
  camera: 'camera-outline',
  image: 'image-outline',
  video: 'video-outline',
  document: 'file-pdf-box',
};

/** On the web the browser asks by itself, and opens nothing once it was made to wait for another question. */
const mustAsk = Platform.OS !== 'web';
/** Browsers open a camera on devices with a touch screen; elsewhere they would ask for a file. */
const hasCamera = () => mustAsk || navigator.maxTouchPoints > 0;

/** Gets one file from the device: a photo, a picture, a video or a document. */
class PickerSelectorComponent extends SheetComponent<PickerSelectorProps> {
  private cropper = React.createRef<InstanceType<typeof CropSheet>>();
  private permissions = {
    camera: React.createRef<InstanceType<typeof PermissionRequestComponent>>(),
    storage: React.createRef<InstanceType<typeof PermissionRequestComponent>>(),
  };
  /**
   * Lasts as long as the component, not just one opening, so what was granted once is not asked
   * for again.
   */
  private granted = new Set<keyof PickerSelectorComponent['permissions']>();
  /**
   * The sheet reports its end only after it has gone, later than the choice itself; this tells the
   * two kinds of closing apart.
   */
  private isAnswered = false;

  protected override opened() {
    this.isAnswered = false;
  }

  protected override dismissed() {
    if (!this.isAnswered) this.props.onPickerDismissed?.();
  }

  /**
   * The mark comes before dismiss, so that the closing finds it however soon it ends. The caller
   * is told at once, while the sheet may still be on its way out.
   */
  private answer(tell: () => void) {
    this.isAnswered = true;
    this.dismiss();
    tell();
  }

  /**
   * On the web no permission component is rendered, so its reference is null and the answer is
   * true without a question.
   */
  private async mayUse(what: keyof PickerSelectorComponent['permissions']) {
    const permission = this.permissions[what].current;
    // What is missing is looked up once only, so it still seems to be missing after it was granted.
    if (!permission?.needPermission() || this.granted.has(what)) return true;
    const granted = await permission.request();
    if (granted) this.granted.add(what);
    return granted;
  }

  /**
   * Gives back the picture itself when it has no size, a new file when a part was chosen, and null
   * when the crop sheet returned nothing.
   */
  private async crop(picture: Upload) {
    const { width, height } = picture;
    // What cannot be shown cannot be cropped either; the server says what it thinks of it.
    if (!width || !height) return picture;
    const { PICKER_WIDTH, PICKER_HEIGHT } = DeveloperConstants;
    // Each side falls back on its own: with only cropWidth given, the height is still
    // PICKER_HEIGHT.
    const { cropWidth = PICKER_WIDTH, cropHeight = PICKER_HEIGHT, cropperCircleOverlay, cropWhole } = this.props;
    const wanted = await this.cropper.current?.ask({
      picture: { ...picture, width, height },
      target: { width: cropWidth, height: cropHeight },
      round: cropperCircleOverlay,
      whole: cropWhole,
    });
    return wanted ? cut(picture, wanted) : null;
  }

  /**
   * Several waits lie between the tap and the answer, in which the sheet can be closed or another
   * card tapped. That is why isNewest is taken before the first of them and asked after the last.
   */
  handleOnPressPickerType = async (type: PickerType) => {
    const isNewest = this.turn('pick');
    const isPicture = type === 'camera' || type === 'image';
    // Videos and pictures both go by the storage permission, documents by none. After a refusal
    // the sheet stays open, so another card can still be chosen.
    if (type !== 'document' && !(await this.mayUse(type === 'camera' ? 'camera' : 'storage'))) return;
    let file: Upload | null = null;
    try {
      file = await pick(type);
      if (file && isPicture && !this.props.keepOriginalMedia) file = await this.crop(file);
    } catch (failure) {
      error('PickerSelectorComponent/handleOnPressPickerType', failure);
    }
    // A file that arrives too late is dropped without a word to the caller.
    if (!isNewest() || !this.sheet.current?.isOpen) return;
    // No file, as after a cancelled pick or crop, closes the sheet unmarked, so onPickerDismissed
    // is called.
    if (file) this.answer(() => this.props.onPickerResolved(file));
    else this.dismiss();
  };

  handleOnPressRemove = () => this.answer(() => this.props.onRemove?.());

  /**
   * The picture card is there in every case. Both look and content read this list, which keeps the
   * height in step with the cards shown.
   */
  private get choices() {
    const { onlyImage, allowVideo, allowDocuments } = this.props;
    const choices: [PickerType, string, string?][] = [['image', texts.picker_image, texts.picker_image_text]];
    if (!onlyImage && hasCamera()) choices.unshift(['camera', texts.picker_camera, texts.picker_camera_text]);
    if (allowVideo) choices.push(['video', texts.picker_video]);
    if (allowDocuments) choices.push(['document', texts.picker_document]);
    return choices;
  }

  protected override look() {
    const { title, showRemove, testID = 'picker-selector' } = this.props;
    const cards = this.choices.length * CARD_HEIGHT;
    // With camera and picture cards and the remove button this is 28 + 40 + 220 + 50 + 16 = 354.
    return {
      snapPoints: [28 + TITLE_HEIGHT + cards + (showRemove ? REMOVE_HEIGHT : 0) + 16],
      label: title,
      testID,
    };
  }

  protected override content() {
    const { title, showRemove, testID = 'picker-selector' } = this.props;
    return (
      <View style={this.styles.container}>
        <Text style={this.styles.title_text} accessibilityRole="header">
          {title}
        </Text>
        {this.choices.map(([type, name, text]) => (
          <OptionCardComponent
            key={type}
            icon={icons[type]}
            title={name}
            subtitle={text}
            onPress={() => this.handleOnPressPickerType(type)}
            testID={`${testID}-${type}`}
          />
        ))}
        {showRemove && (
          <LinkButtonComponent
            title={texts.word_remove}
            onPress={this.handleOnPressRemove}
            lite={isLiteFocus()}
            testID={`${testID}-remove`}
          />
        )}
      </View>
    );
  }

  /**
   * The crop sheet and the permission requests stand beside the sheet, not in its content, so
   * their references do not depend on the content being shown.
   */
  override render() {
    return (
      <>
        {super.render()}
        <CropSheet ref={this.cropper} />
        {mustAsk && (
          <>
            <PermissionRequestComponent ref={this.permissions.camera} permission={Permissions.CAMERA} />
            <PermissionRequestComponent ref={this.permissions.storage} permission={Permissions.STORAGE} />
          </>
        )}
      </>
    );
  }
}

export default withAppearance(PickerSelectorComponent, styles);
