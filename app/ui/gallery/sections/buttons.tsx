import { View } from 'react-native';
import { themeColors } from '@/foundation/palette';
import { isLiteFocus } from '@/ui/base/LitePalette';
import { theme } from '@/ui/base/theme';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import ButtonIconComponent from '@/ui/controls/ButtonIconComponent';
import ButtonQuestionComponent from '@/ui/controls/ButtonQuestionComponent';
import CloseButtonComponent, { CloseType } from '@/ui/controls/CloseButtonComponent';
import LinkButtonComponent from '@/ui/controls/LinkButtonComponent';
import Specimen from '../Specimen';

const nothing = () => {};
const line = { flexDirection: 'row', alignItems: 'center', gap: 16 } as const;

export const buttons = () => {
  const lite = isLiteFocus();
  const { background_positive, background_destructive, mh24, tablet_self_center } = theme(themeColors);
  return (
    <>
      <Specimen name="ButtonComponent">
        <ButtonComponent title="Pay 48.20" onPress={nothing} testID="gallery-button" />
      </Specimen>
      <Specimen name="ButtonComponent with a screen's side margins" wide>
        <ButtonComponent title="Continue" onPress={nothing} style={[mh24, tablet_self_center]} />
      </Specimen>
      <Specimen name="ButtonComponent, inverse">
        <ButtonComponent title="Save for later" onPress={nothing} inverse />
      </Specimen>
      <Specimen name="ButtonComponent, positive and destructive">
        <View style={{ gap: 12 }}>
          <ButtonComponent title="Accept" onPress={nothing} buttonStyle={background_positive} />
          <ButtonComponent title="Delete" onPress={nothing} buttonStyle={background_destructive} />
        </View>
      </Specimen>
      <Specimen name="ButtonComponent, disabled and loading">
        <View style={{ gap: 12 }}>
          <ButtonComponent title="Continue" onPress={nothing} disabled />
          <ButtonComponent title="Continue" onPress={nothing} loading />
        </View>
      </Specimen>
      <Specimen name="ButtonComponent, a title too long for its place">
        <View style={{ width: 240, gap: 12 }}>
          {['Save and send the invoice', "Send the receipt and the invoice to the customer's e-mail address"].map(
            title => (
              <ButtonComponent key={title} title={title} onPress={nothing} />
            ),
          )}
          <ButtonComponent title="Zahlungsbestätigungsnummern" onPress={nothing} />
        </View>
      </Specimen>
      <Specimen name="LinkButtonComponent">
        <LinkButtonComponent title="View all" onPress={nothing} lite={lite} style={{ alignSelf: 'flex-start' }} />
      </Specimen>
      <Specimen name="ButtonQuestionComponent">
        <ButtonQuestionComponent question="No code received?" action="Send it again" onPress={nothing} />
      </Specimen>
      <Specimen name="ButtonIconComponent, raised and flat">
        <View style={line}>
          <ButtonIconComponent icon="archive-outline" iconSize={18} title="Archive" onPress={nothing} />
          <ButtonIconComponent icon="flag-outline" iconSize={18} title="Flag" flat onPress={nothing} />
        </View>
      </Specimen>
      <Specimen name="CloseButtonComponent">
        <View style={line}>
          {Object.values(CloseType).map(type => (
            <CloseButtonComponent key={type} type={type} onPress={nothing} />
          ))}
        </View>
      </Specimen>
    </>
  );
};
