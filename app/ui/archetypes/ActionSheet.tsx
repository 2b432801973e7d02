/*
 * Offers actions as rows in a sheet and hands the tapped one to a callback. What present receives
 * reaches look, which works out height and label, and content, which builds the rows; a tapped row
 * passes its action to the inherited answer.
 */
import { Text } from 'react-native';
import { withAppearance } from '../base/BaseComponent';
import ChoiceRowComponent, { type ChoiceRowProps } from '../lists/ChoiceRowComponent';
import { getContainerHeight } from '../lists/ChoiceRowComponent.styles';
import { RowList } from '../lists/RowList';
import styles, { TITLE_HEIGHT } from './ActionSheet.styles';
import { AnswerSheet } from './AnswerSheet';

/** `value` is for hosts that ask what was chosen. */
export interface Action<Value = unknown> extends Pick<ChoiceRowProps, 'title' | 'icon' | 'selected' | 'destructive'> {
  value?: Value;
  onPress?: () => void;
}

interface ActionSheetParams {
  title?: string;
  actions: Action[];
}

/** A sheet as high as its list of actions, of which a tap runs one. */
class ActionSheet extends AnswerSheet<{ testID?: string }, ActionSheetParams, Action> {
  /**
   * By default the action's own onPress runs. A host that gives onAnswer gets the action instead,
   * and onPress runs only if that callback calls it.
   */
  override present(params: ActionSheetParams, onAnswer = (action: Action) => action.onPress?.()) {
    super.present(params, onAnswer);
  }

  protected override look({ title, actions }: ActionSheetParams) {
    // With a title and three actions the sheet is 44 + 48 + three row heights high; without a
    // title the 48 falls away.
    const handleAndEnd = 28 + 16;
    const rows = actions.length * getContainerHeight();
    return {
      snapPoints: [handleAndEnd + (title ? TITLE_HEIGHT : 0) + rows],
      label: title ?? actions.map(action => action.title).join(', '),
      testID: this.props.testID ?? 'action-sheet',
    };
  }

  protected override content({ title, actions }: ActionSheetParams) {
    const { testID = 'action-sheet' } = this.props;
    // The row's onPress comes after the spread and so replaces the action's own: a tap has to go
    // through answer first. Test ids count from 0, as in action-sheet-option-0.
    const rows = actions.map(
      (action, place) =>
        new ChoiceRowComponent({ ...action, onPress: () => this.answer(action), testID: `${testID}-option-${place}` }),
    );
    return (
      <>
        {!!title && (
          <Text style={this.styles.title_text} numberOfLines={1} accessibilityRole="header">
            {title}
          </Text>
        )}
        <RowList rows={rows} style={this.styles.list} />
      </>
    );
  }
}

export default withAppearance(ActionSheet, styles);
