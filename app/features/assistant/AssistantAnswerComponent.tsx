/*
 * Draws one Answer in one of two ways. With markdown and no title it is plain markdown, and
 * whatever else the answer holds isn't shown. Otherwise it becomes a card with its parts in a
 * fixed order: title, markdown, steps, figures, table and text, where absent or empty parts are
 * left out.
 */
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import AssistantMarkDownComponent from './AssistantMarkDownComponent';
import styles from './AssistantRows.styles';
import type { Answer } from './answer';

/**
 * The colour of the card's left bar for each status. The Record type demands an entry for every
 * status, so adding one to Answer without a colour here fails type checking.
 */
const barOf = (colors: Palette): Record<NonNullable<Answer['status']>, string> => ({
  error: colors.destructive,
  refusal: colors.thirdText,
  empty: colors.secondaryText,
});

/** What the assistant has found, as a text or as a card. */
class AssistantAnswerComponent extends BasePureComponent<{ answer: Answer }> {
  /**
   * Serves the header and the rows of a table alike. The place becomes the React key: rows pass
   * their index from 0, the header passes -1.
   */
  private renderLine = (cells: string[], place: number, isHeader = false) => (
    <View key={place} style={this.styles.line}>
      {cells.map((cell, column) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: cells have no name but their place
        <Text key={column} style={[this.styles.cell, isHeader && this.styles.cell_header]}>
          {cell}
        </Text>
      ))}
    </View>
  );

  override render() {
    const { title, markdown, steps, figures, table, status, text } = this.props.answer;
    if (markdown && !title) return <AssistantMarkDownComponent text={markdown} />;
    // A status takes precedence over steps: a refusal that has steps still gets the refusal
    // colour. Without a status, steps give the accent colour, and with neither there is no bar.
    const bar = status ? barOf(this.colors)[status] : steps.length ? this.colors.primaryAccent : null;
    return (
      <View style={[this.styles.card, bar && [this.styles.card_barred, { borderLeftColor: bar }]]}>
        {title && <Text style={this.styles.title}>{title}</Text>}
        {markdown && <AssistantMarkDownComponent text={markdown} />}
        {steps.map((step, at) => (
          <View key={step} style={this.styles.step}>
            <View style={this.styles.step_number}>
              <Text style={this.styles.step_number_text}>{at + 1}</Text>
            </View>
            <Text style={this.styles.step_text}>{step}</Text>
          </View>
        ))}
        {figures.length > 0 && (
          <View style={this.styles.figures}>
            {figures.map(({ label, value }) => (
              <View key={label} style={this.styles.figure}>
                <Text style={this.styles.label}>{label}</Text>
                <Text style={this.styles.value}>{value}</Text>
              </View>
            ))}
          </View>
        )}
        {table && (
          <View>
            {table.header.length > 0 && this.renderLine(table.header, -1, true)}
            {table.rows.map((row, at) => this.renderLine(row, at))}
          </View>
        )}
        {text && <Text style={this.styles.text}>{text}</Text>}
      </View>
    );
  }
}

export default withAppearance(AssistantAnswerComponent, styles);
