import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';

const texts = textsOf(itemRecords);

const styles = (colors: Palette) => ({
  container: { ...theme(colors).tablet_center, paddingHorizontal: 24, gap: 12 },
  title_text: { fontFamily: FontFamily.special_bold, fontSize: 18, color: colors.primaryText },
  help_text: { fontFamily: FontFamily.regular, fontSize: 15, lineHeight: 20, color: colors.secondaryText },
});

/** Takes a written or pasted list of what is sold, for the whole catalog or for one category. */
class GenerateFromTextSelectorComponent extends AnswerSheet<
  { testID: string },
  { help: string },
  string,
  { text: string }
> {
  override state = { text: '' };

  protected override opened() {
    this.setState({ text: '' });
  }

  protected override look() {
    return { snapPoints: [430], label: texts.item_template_text, testID: this.props.testID };
  }

  protected override content({ help }: { help: string }) {
    const { text } = this.state;
    const { testID } = this.props;
    return (
      <View style={this.styles.container}>
        <Text style={this.styles.title_text} accessibilityRole="header">
          {texts.item_template_text}
        </Text>
        <Text style={this.styles.help_text}>{help}</Text>
        <TextInputComponent
          value={text}
          onChangeText={typed => this.setState({ text: typed })}
          placeholder={texts.item_text_example}
          multiline
          numberOfLines={9}
          autoFocus
          autoCorrect={false}
          testID={`${testID}-input`}
        />
        <ButtonComponent
          title={texts.item_text_add}
          disabled={!text.trim()}
          onPress={() => this.answer(text)}
          testID={`${testID}-confirm`}
        />
      </View>
    );
  }
}

export default withAppearance(GenerateFromTextSelectorComponent, styles);
