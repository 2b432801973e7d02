/*
 * Takes a code, joins the organization it belongs to and then opens that organization. The text
 * lives in the state, but whether it is valid is asked of the field itself through its ref. The
 * button and the keyboard's submit key both end in `handleOnPressJoin`, so the check stands there
 * once for both.
 */
import React from 'react';
import { ScrollView } from 'react-native';
import { textsOf } from '@/foundation/texts/Localization';
import { orvane } from '@/foundation/texts/orvanes/orvane';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import HintText from '@/ui/parts/HintText';
import KeyboardAvoidingViewWrapper from '@/ui/parts/KeyboardAvoidingViewWrapper';
import Section from '@/ui/parts/Section';
import { explained } from './explained';
import { formatCode } from './formatCode';
import { OrvaneOrganizationManager } from './managers/OrvaneOrganizationManager';
import { openOrganization } from './openOrganization';

const texts = textsOf(orvane);

/** Joins an organization with the code that its managers hand out. */
class OrvaneJoinOrganizationView extends ScreenComponent<ScreenProps, { code: string }> {
  /**
   * Holds what the field reports through `onChangeText`, and is sent as it stands; `formatCode` is
   * left to the field.
   */
  override state = { code: '' };
  private field = React.createRef<InstanceType<typeof TextInputComponent>>();

  handleOnPressJoin = () => {
    // An invalid code sends no request but puts the cursor back into the field. A field that is
    // not mounted counts as invalid too.
    if (!this.field.current?.isValid()) return this.field.current?.focus();
    // Opening the organization is handed over apart from the joining, as the step that follows it,
    // and is not part of the request.
    this.act(
      'OrvaneJoinOrganizationView/handleOnPressJoin',
      () => explained(OrvaneOrganizationManager.getInstance().join(this.state.code)),
      () => openOrganization(this.props.navigation),
    );
  };

  override render() {
    // The action bar stands outside the scroll view, so it does not scroll away, but inside the
    // wrapper that makes room for the keyboard. With "handled", a tap on a control in the scroll
    // view reaches it at once instead of only closing the keyboard.
    return this.frame(
      { title: texts.orvane_join_title, back: true, testIDPrefix: 'orvane-join', backTestID: 'orvane-join-back' },
      <KeyboardAvoidingViewWrapper style={this.theme.flex_1}>
        <ScrollView
          style={this.theme.flex_1}
          contentContainerStyle={this.theme.tablet_center}
          keyboardShouldPersistTaps="handled"
        >
          <Section fields>
            <HintText text={texts.orvane_join_hint} />
            <TextInputComponent
              ref={this.field}
              value={this.state.code}
              formatter={formatCode}
              onChangeText={code => this.setState({ code })}
              placeholder={texts.orvane_code}
              autoCapitalize="characters"
              autoCorrect={false}
              autoFocus
              required
              onSubmitEditing={this.handleOnPressJoin}
              testID="orvane-join-code"
            />
          </Section>
        </ScrollView>
        <ActionBar
          main={{ title: texts.orvane_join_action, onPress: this.handleOnPressJoin, testID: 'orvane-join-action' }}
        />
      </KeyboardAvoidingViewWrapper>,
    );
  }
}

export default withAppearance(OrvaneJoinOrganizationView);
