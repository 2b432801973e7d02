/*
 * Draws the PIN pad under the picture and name of one member and leaves the meaning of the PIN to
 * subclasses. They supply the text and test ids through about(), receive the typed digits in
 * handleOnPressContinue, and may add something below the pad through renderMore. The member comes
 * from the route params, so a screen that navigates here has to pass one in serialized form.
 */
import React from 'react';
import type { BusinessUserSerialized } from '@/models/team/BusinessUser';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import PinEntry from '@/ui/controls/PinEntry';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import { AccessScreen } from './AccessScreen';

export const MEMBER_PIN_LENGTH = 4;

export interface MemberParams {
  /** Whose PIN it is: the server must never take it for that of whoever worked here last. */
  businessUserSerialized: BusinessUserSerialized;
}

/** Base of the screens on which the member who was picked types four digits. */
export abstract class MemberPinScreen<Params extends MemberParams = MemberParams> extends AccessScreen<
  ScreenProps<Params>
> {
  protected entry = React.createRef<InstanceType<typeof PinEntry>>();
  /**
   * Deserialized once, when the instance is created: params that change later do not reach it.
   * Opening the screen without params throws here, before the first render.
   */
  protected readonly member = this.props.route.params!.businessUserSerialized.deserialize();

  protected abstract about(): { text: string; testID: string };
  /**
   * Subclasses assign this as an arrow function field, which exists only after the fields of this
   * class are set. Read it at render time, as below, and not in a field initializer here.
   */
  protected abstract handleOnPressContinue: (pin: string) => unknown;
  /** Below the pad. */
  protected renderMore(): React.ReactNode {
    return null;
  }

  protected override presentFailure(failure: unknown) {
    // Empties the pad so that the next try does not start with the refused digits; the base class
    // then deals with the failure itself.
    this.entry.current?.clear();
    super.presentFailure(failure);
  }

  handleOnPressBack = () => this.props.navigation.goBack();

  override render() {
    const { text, testID } = this.about();
    const { user } = this.member;
    return this.frame(
      { back: true, title: user?.getFullName(), testIDPrefix: testID, backTestID: `${testID}-back` },
      <PinEntry
        ref={this.entry}
        min={MEMBER_PIN_LENGTH}
        max={MEMBER_PIN_LENGTH}
        text={text}
        head={
          <AvatarComponent
            size={64}
            source={user?.getImage()}
            initials={user?.getInitials()}
            style={{ marginBottom: 12 }}
          />
        }
        onDone={this.handleOnPressContinue}
        onBack={this.handleOnPressBack}
        testIDPrefix={testID}
      >
        {this.renderMore()}
      </PinEntry>,
    );
  }
}
