import type { ReactNode } from 'react';
import { ScrollView, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import { ChoiceChips } from '../lists/ChoiceChips';
import OptionRowComponent from '../lists/OptionRowComponent';

export interface FormPart<Id extends string = string> {
  id: Id;
  title: string;
  subtitle: string;
  icon: string;
}

interface FormPartsProps {
  parts: readonly FormPart<any>[];
  selected: string;
  onSelect: (id: any) => void;
  /** The fields of the selected part. */
  children: ReactNode;
  /** Before the id of each part. */
  testID: string;
}

const styles = (colors: Palette) => ({
  panes: { flex: 1, flexDirection: 'row' },
  menu: {
    width: 320,
    flexGrow: 0,
    backgroundColor: colors.secondaryContent,
    borderRightWidth: 1,
    borderRightColor: colors.borderContent,
  },
  menu_content: { padding: 12 },
  chips: { backgroundColor: colors.secondaryContent, borderBottomWidth: 1, borderBottomColor: colors.borderContent },
});

/** A long form part by part: chips above the fields, or a menu beside them where there is room. */
class FormParts extends BaseComponent<FormPartsProps> {
  renderMenu() {
    const { parts, selected, onSelect, testID } = this.props;
    return (
      <ScrollView
        style={this.styles.menu}
        contentContainerStyle={this.styles.menu_content}
        keyboardShouldPersistTaps="handled"
      >
        {parts.map(({ id, ...part }) => (
          <OptionRowComponent
            key={id}
            {...part}
            selectable
            selected={id === selected}
            onPress={() => onSelect(id)}
            testID={`${testID}-${id}`}
          />
        ))}
      </ScrollView>
    );
  }

  override render() {
    const { parts, selected, onSelect, children, testID } = this.props;
    if (this.wide)
      return (
        <View style={this.styles.panes}>
          {this.renderMenu()}
          <View style={this.theme.flex_1}>{children}</View>
        </View>
      );
    return (
      <>
        <View style={this.styles.chips}>
          <ChoiceChips
            choices={parts.map(({ id, title }) => ({ value: id, text: title }))}
            value={selected}
            onChange={onSelect}
            testID={testID}
          />
        </View>
        {children}
      </>
    );
  }
}

export default withAppearance(FormParts, styles);
