/*
 * Draws one terminal as a row of fixed height, with its name or id as title and the text of
 * describeTerminal below. The owner of the list supplies the press handler, or leaves it out.
 */
import type { ProcessorTerminal } from '@/models/payments/ProcessorTerminal';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import { getContainerHeight } from '@/ui/lists/OptionRowComponent.styles';
import { RowComponent } from '@/ui/lists/RowComponent';
import { describeTerminal } from './terminalChoice';

interface TerminalRowProps {
  terminal: ProcessorTerminal;
  /** Without it there is no page to open. */
  onPress?: (terminal: ProcessorTerminal) => void;
  testID?: string;
}

const padded = { paddingHorizontal: 24 };

/** A card terminal in a list. */
export default class TerminalRowComponent extends RowComponent<TerminalRowProps> {
  /**
   * Has to agree with fixedHeight in render: the list is told this height, and the row keeps to
   * it.
   */
  getSize() {
    return getContainerHeight();
  }

  override render() {
    // The handler is wrapped only if there is one, so a row without a page stays without a press
    // action.
    const { terminal, onPress, testID } = this.props;
    return (
      <OptionRowComponent
        icon="credit-card-wireless-outline"
        title={terminal.name ?? `#${terminal.id}`}
        subtitle={describeTerminal(terminal)}
        onPress={onPress && (() => onPress(terminal))}
        fixedHeight
        style={padded}
        testID={testID}
      />
    );
  }
}
