/*
 * Shows the items that a scanned code may mean as a scrolling list under a fixed heading, and
 * gives back the one that is pressed. AnswerSheet is handed the items as the question and takes an
 * item as the answer; this class supplies only the look and the content.
 */
import { ScrollView, Text, View } from 'react-native';
import { textsOf } from '@/foundation/texts/Localization';
import { scanner } from '@/foundation/texts/scanner';
import type { Item } from '@/models/catalog/Item';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { Touchable } from '@/ui/controls/Touchable';
import styles from './BarcodeMatchSheet.styles';

const texts = textsOf(scanner);

/** The codes by which a person can tell the items apart. */
const subtitleOf = ({ sku, barcode }: Item) => [sku, barcode].filter(Boolean).join(' · ');

/** Asks which item a scanned code means, when several come close. */
class BarcodeMatchSheet extends AnswerSheet<{ testIDPrefix?: string }, readonly Item[], Item> {
  protected override look() {
    return { snapPoints: ['80%'], label: texts.scanner_sku_best_match_select };
  }

  /**
   * Rows are keyed by item id, so the ids must differ. They share one test id, and have none
   * without a prefix. An item with a sku "A1" and no barcode gets "A1" as its second line; with
   * neither code the line is left out, since an empty string must not stand outside a Text.
   */
  protected override content(items: readonly Item[]) {
    const { testIDPrefix } = this.props;
    return (
      <>
        <View style={this.styles.header}>
          <Text style={this.styles.title_text} accessibilityRole="header">
            {texts.scanner_sku_best_match_select}
          </Text>
          <Text style={this.styles.text}>{texts.scanner_sku_best_match_select_text}</Text>
        </View>
        <ScrollView>
          {items.map(item => (
            <Touchable
              key={item.id}
              style={this.styles.row}
              onPress={() => this.answer(item)}
              testID={testIDPrefix && `${testIDPrefix}-control-1`}
            >
              <Text style={this.styles.row_text}>{item.getName()}</Text>
              {!!subtitleOf(item) && <Text style={this.styles.row_subtitle_text}>{subtitleOf(item)}</Text>}
            </Touchable>
          ))}
        </ScrollView>
      </>
    );
  }
}

export default withAppearance(BarcodeMatchSheet, styles);
