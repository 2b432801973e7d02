/*
 * Lets a customer sign in a sheet and hands the result to the caller when the sheet goes away.
 * `opened` empties the result, confirming fills it and then dismisses, and `dismissed` delivers
 * whatever is there, so skipping gives null. The strokes stay in the pad; this class only knows
 * whether there is ink, which shows the clear button and enables confirming.
 */
import React from 'react';
import { Text, View } from 'react-native';
import { textsOf } from '@/foundation/texts/Localization';
import { signature } from '@/foundation/texts/signature';
import { withAppearance } from '@/ui/base/BaseComponent';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import { Touchable } from '@/ui/controls/Touchable';
import { SheetComponent } from '@/ui/sheets/SheetComponent';
import styles, { HEIGHT } from './SignatureComponent.styles';
import SignaturePad from './SignaturePad';

const texts = textsOf(signature);

interface SignatureParams {
  /** What is signed for. */
  amount: string;
  /** Called once: with the drawing as an SVG document, or with nothing, also when the sheet was just closed. */
  onComplete: (signature: Uint8Array | null) => void;
}

/** On which the customer signs for a payment. */
class SignatureComponent extends SheetComponent<{ testID?: string }, SignatureParams, { hasInk: boolean }> {
  override state = { hasInk: false };
  private pad = React.createRef<InstanceType<typeof SignaturePad>>();
  /**
   * Not in the state, because nothing drawn depends on it: it only carries the result from
   * confirming to `dismissed`.
   */
  private signature: Uint8Array | null = null;

  /**
   * Without this reset, skipping after an earlier confirmed signature would deliver the old one
   * again.
   */
  protected override opened() {
    this.signature = null;
    this.setState({ hasInk: false });
  }

  /**
   * The one place where `onComplete` is called, so the buttons only have to dismiss.
   */
  protected override dismissed({ onComplete }: SignatureParams) {
    onComplete(this.signature);
  }

  /**
   * The signature has to be set before `dismiss`, since `dismissed` reads it. A pad that is not
   * mounted or has no strokes gives null. The SVG text is encoded as UTF-8, matching its XML
   * declaration.
   */
  handleOnPressDone = () => {
    const svg = this.pad.current?.getSvg();
    this.signature = svg ? new TextEncoder().encode(svg) : null;
    this.dismiss();
  };

  /**
   * The pad answers with `onInk(false)`, which hides the clear button and disables confirming, so
   * no state is set here.
   */
  handleOnPressClear = () => this.pad.current?.clear();

  protected override look() {
    const { testID = 'signature' } = this.props;
    return { snapPoints: [HEIGHT], label: texts.signature_title, testID };
  }

  /**
   * The order inside the area matters: the pad comes after the guide to lie over it, and the clear
   * button after the pad so that it can be pressed.
   */
  protected override content({ amount }: SignatureParams) {
    const { testID = 'signature' } = this.props;
    const { hasInk } = this.state;
    return (
      <View style={this.styles.container}>
        <View style={this.styles.header}>
          <Text style={this.styles.title_text} numberOfLines={1} accessibilityRole="header">
            {texts.signature_title}
          </Text>
          <Text style={this.styles.amount_text}>{amount}</Text>
        </View>
        <View style={this.styles.area}>
          <View style={this.styles.guide}>
            <View style={this.styles.line} />
            <Text style={this.styles.label_text}>{texts.signature_here}</Text>
          </View>
          <SignaturePad
            ref={this.pad}
            style={this.styles.pad}
            onInk={value => this.setState({ hasInk: value })}
            testID={`${testID}-pad`}
          />
          {hasInk && (
            <Touchable style={this.styles.clear} onPress={this.handleOnPressClear} testID={`${testID}-clear`}>
              <Text style={this.styles.clear_text}>{texts.word_clear}</Text>
            </Touchable>
          )}
        </View>
        <View style={this.styles.buttons}>
          <ButtonComponent
            title={texts.signature_skip}
            onPress={this.dismiss}
            style={this.styles.button}
            buttonStyle={this.styles.button_surface}
            inverse
            testID={`${testID}-skip`}
          />
          <ButtonComponent
            title={texts.word_confirm}
            onPress={this.handleOnPressDone}
            disabled={!hasInk}
            style={this.styles.button}
            buttonStyle={this.styles.button_surface}
            testID={`${testID}-done`}
          />
        </View>
      </View>
    );
  }
}

export default withAppearance(SignatureComponent, styles);
