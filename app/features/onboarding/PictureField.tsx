/*
 * Draws the avatar with a camera sign next to it and opens the picture picker when either is
 * pressed. The field keeps no picture itself: what the picker returns goes straight to onChange,
 * and the owner has to hand it back as source for it to be seen.
 */
import React from 'react';
import { ActivityIndicator } from 'react-native';
import type { Upload } from '@/api/core/forms';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { Touchable } from '@/ui/controls/Touchable';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import { Icon } from '@/ui/parts/Icon';
import type { ResourceSource } from '@/ui/parts/ResourceResizeType';
import PickerSelectorComponent from '@/ui/sheets/PickerSelectorComponent/PickerSelectorComponent';

interface PictureFieldProps {
  title: string;
  source?: ResourceSource;
  initials?: string;
  placeholderIcon?: string;
  /** A logo is shown whole, a face is cut out. */
  isLogo?: boolean;
  /** Of the picture that is kept, where it is also shown large. */
  pixels?: number;
  /**
   * Swaps the camera for a spinner and nothing more; a press still opens the picker.
   */
  loading?: boolean;
  onChange: (picture: Upload) => void;
  testID: string;
}

/** The round picture at the head of a form, and the way to another one. */
class PictureField extends BaseComponent<PictureFieldProps> {
  /**
   * Points at the picker below, which is rendered along with the avatar so that a press has
   * something to present.
   */
  private picker = React.createRef<InstanceType<typeof PickerSelectorComponent>>();

  override render() {
    // One number serves as width and height, so the crop is square: 400 by 400 unless pixels says
    // otherwise.
    const { title, source, initials, placeholderIcon, isLogo, pixels = 400, loading, onChange, testID } = this.props;
    return (
      <>
        <Touchable
          style={{ alignSelf: 'center', flexDirection: 'row', alignItems: 'center', gap: 12 }}
          onPress={() => this.picker.current?.present()}
          accessibilityLabel={title}
          testID={testID}
        >
          <AvatarComponent size={72} source={source} initials={initials} placeholderIcon={placeholderIcon} />
          {loading ? (
            <ActivityIndicator color={this.colors.secondaryAccent} />
          ) : (
            <Icon name="camera-outline" color={this.colors.secondaryAccent} />
          )}
        </Touchable>
        <PickerSelectorComponent
          ref={this.picker}
          title={title}
          cropWidth={pixels}
          cropHeight={pixels}
          cropperCircleOverlay
          cropWhole={isLogo}
          onPickerResolved={onChange}
          testID={`${testID}-picker`}
        />
      </>
    );
  }
}

export default withAppearance(PictureField);
