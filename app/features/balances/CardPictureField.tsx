/*
 * Shows a picture in a pressable frame and opens a sheet to replace or remove it. The component
 * keeps no picture itself: the sheet's result goes straight to onChange or onRemove, and the
 * parent has to pass the new url back down for the frame to change. While loading, a spinner takes
 * the place of the title and presses are blocked.
 */
import React from 'react';
import { ActivityIndicator, Text } from 'react-native';
import type { Upload } from '@/api/core/forms';
import type { Palette } from '@/foundation/palette';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { RemoteImage } from '@/ui/parts/RemoteImage';
import PickerSelectorComponent from '@/ui/sheets/PickerSelectorComponent/PickerSelectorComponent';

interface CardPictureProps {
  title: string;
  /**
   * Null means that there is no picture yet, and the sheet then offers no removal.
   */
  url: string | null;
  /** Of the picture, in the dots that it is sent with. */
  size: readonly [width: number, height: number];
  /** A logo is shown whole, a strip fills the card. */
  isWhole?: boolean;
  /**
   * Blocks the press just as disabled does, so a second picture cannot be picked from here while
   * one is under way.
   */
  loading: boolean;
  disabled: boolean;
  /**
   * Receives the picture as the sheet gives it, cropped to size.
   */
  onChange: (picture: Upload) => void;
  onRemove: () => void;
  testID: string;
}

const styles = (colors: Palette) => ({
  container: {
    height: 88,
    alignItems: 'center',
    justifyContent: 'center',
    marginHorizontal: 24,
    marginVertical: 8,
    borderWidth: 1,
    borderColor: colors.borderPrimary,
    borderRadius: 8,
    overflow: 'hidden',
  },
  title: { fontFamily: FontFamily.medium, fontSize: 16, color: colors.secondaryAccent },
});

/** A picture on the cards of a house, and the way to another one. */
class CardPictureField extends BaseComponent<CardPictureProps> {
  /**
   * The sheet is opened through this ref, so whether it is open is not part of the props.
   */
  private picker = React.createRef<InstanceType<typeof PickerSelectorComponent>>();

  override render() {
    // isWhole goes to both the frame and the sheet, so the crop and the display treat the picture
    // alike. The sheet's test id is derived: "logo" gives "logo-picker".
    const { title, url, size, isWhole, loading, disabled, onChange, onRemove, testID } = this.props;
    return (
      <>
        <Touchable
          style={this.styles.container}
          onPress={() => this.picker.current?.present()}
          disabled={disabled || loading}
          accessibilityLabel={title}
          testID={testID}
        >
          <RemoteImage address={url} resizeMode={isWhole ? 'contain' : 'cover'}>
            {!loading && <Text style={this.styles.title}>{title}</Text>}
          </RemoteImage>
          {loading && <ActivityIndicator color={this.colors.primaryAccent} />}
        </Touchable>
        <PickerSelectorComponent
          ref={this.picker}
          title={title}
          cropWidth={size[0]}
          cropHeight={size[1]}
          cropWhole={isWhole}
          showRemove={!!url}
          onPickerResolved={onChange}
          onRemove={onRemove}
          testID={`${testID}-picker`}
        />
      </>
    );
  }
}

export default withAppearance(CardPictureField, styles);
