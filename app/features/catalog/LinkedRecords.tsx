/*
 * Draws a titled section of records, each with a remove button and, where the caller wants it, a
 * press of its own. It holds no state: adding, opening and removing are callbacks, and the list
 * changes only when the parent passes new `records`. The section's own `onPress` is the one for
 * adding. Test IDs are built from the `testID` of the whole and the name of the record.
 */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { texts } from '@/foundation/texts/Localization';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import IconButton from '@/ui/controls/IconButton';
import { Touchable } from '@/ui/controls/Touchable';
import EmptySectionComponent from '@/ui/parts/EmptySectionComponent';
import Section from '@/ui/parts/Section';

interface LinkedRecord {
  /**
   * Has to be unique within the list, since React matches the rows by it from one drawing to the
   * next.
   */
  key: string | number;
  name: string;
  /** An amount or a charge, at the end. */
  value?: string;
  /**
   * Left out, the row becomes a plain view that does not react to a press; it can still be
   * removed.
   */
  onPress?: () => void;
  onRemove: () => void;
}

interface LinkedRecordsProps {
  title: string;
  records: LinkedRecord[];
  /** Opens the records to choose from. */
  onPress: () => void;
  /** Said while there are none. */
  empty: string;
  icon: string;
  /** Rows that stand above the records. */
  children?: ReactNode;
  testID: string;
}

const styles = (colors: Palette) => ({
  row: { minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: 12, paddingLeft: 24, paddingRight: 14 },
  press: { flex: 1, minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: 12 },
  name_text: { flex: 1, fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
  value_text: { fontFamily: FontFamily.medium, fontSize: 16, color: colors.primaryText },
});

/** What an item is linked to: each can be taken away, and the plus beside the title adds others. */
class LinkedRecords extends BaseComponent<LinkedRecordsProps> {
  /**
   * An empty `value` draws nothing. The `!!` matters there: a bare empty string would be left as a
   * child outside a `Text`, where React Native does not accept strings. Name and value are built
   * once and put into either the touchable or the plain row, so both look alike.
   */
  renderRecord({ key, name, value, onPress, onRemove }: LinkedRecord) {
    const { testID } = this.props;
    const content = (
      <>
        <Text style={this.styles.name_text} numberOfLines={2}>
          {name}
        </Text>
        {!!value && <Text style={this.styles.value_text}>{value}</Text>}
      </>
    );
    return (
      <View key={key} style={this.styles.row}>
        {onPress ? (
          <Touchable style={this.styles.press} onPress={onPress} testID={`${testID}-${name}`}>
            {content}
          </Touchable>
        ) : (
          <View style={this.styles.press} testID={`${testID}-${name}`}>
            {content}
          </View>
        )}
        <IconButton
          icon="trash-can-outline"
          label={`${texts.word_remove}: ${name}`}
          onPress={onRemove}
          testID={`${testID}-remove-${name}`}
        />
      </View>
    );
  }

  /**
   * The message for an empty list depends on `records` alone. With rows passed as `children` and
   * no records, both those rows and the message appear.
   */
  override render() {
    const { title, records, onPress, empty, icon, children, testID } = this.props;
    return (
      <Section title={title} onPress={onPress} testID={`${testID}-add`}>
        {children}
        {records.map(record => this.renderRecord(record))}
        {!records.length && <EmptySectionComponent icon={icon} title={empty} />}
      </Section>
    );
  }
}

export default withAppearance(LinkedRecords, styles);
