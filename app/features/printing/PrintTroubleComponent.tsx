import { Text, View } from 'react-native';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { printer } from '@/foundation/texts/printer';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import CloseButtonComponent, { CloseType } from '@/ui/controls/CloseButtonComponent';
import { Icon } from '@/ui/parts/Icon';
import styles from './PrintTroubleComponent.styles';
import { outbox, type PrintTrouble } from './queue/Outbox';

const texts = textsOf(printer);

interface State {
  troubles: readonly PrintTrouble[];
  /** Put aside by the person; another document for the same printer brings its message back. */
  aside: readonly PrintTrouble[];
  busy: string | null;
}

const titles = () => ({
  none: texts.printer_trouble_none,
  held: texts.printer_trouble_held,
  unsure: texts.printer_trouble_unsure,
});

const explain = ({ paper, count }: PrintTrouble) => {
  if (paper === 'held') return texts.printer_trouble_held_text;
  if (paper === 'unsure') return texts.printer_trouble_unsure_text;
  return count === 1 ? texts.printer_trouble_one_waits : fillText(texts.printer_trouble_several_wait, { count });
};

/** Says over any screen which printer has not done its work, while selling goes on. */
class PrintTroubleComponent extends ManagedComponent<object, State> {
  override state: State = { troubles: outbox.getTroubles(), aside: [], busy: null };
  private stop = outbox.watch(() => this.setState({ troubles: outbox.getTroubles() }));

  override componentWillUnmount() {
    this.stop();
    super.componentWillUnmount();
  }

  private async settle(trouble: PrintTrouble, work: (trouble: PrintTrouble) => Promise<void>) {
    this.setState({ busy: trouble.address });
    await work(trouble);
    this.setState({ busy: null });
  }

  renderTrouble = (trouble: PrintTrouble) => {
    const { address, name, paper } = trouble;
    const isUnsent = paper === 'none';
    const { button: style, button_surface, button_text } = this.styles;
    return (
      <View key={address} style={this.styles.card} role="alert" testID="print-trouble">
        <View style={this.styles.message}>
          <Icon name="printer-alert" color={this.colors.aux07} />
          <View style={this.styles.texts}>
            <Text style={this.styles.title}>
              {fillText(titles()[paper], { name: name || texts.printer_trouble_printer })}
            </Text>
            <Text style={this.styles.text}>{explain(trouble)}</Text>
          </View>
          <CloseButtonComponent
            type={CloseType.CLOSE}
            size={22}
            onPress={() => this.setState(({ aside }) => ({ aside: [...aside, trouble] }))}
            testID="print-trouble-aside"
          />
        </View>
        <View style={this.styles.buttons}>
          <ButtonComponent
            style={style}
            buttonStyle={button_surface}
            textStyle={button_text}
            inverse
            title={isUnsent ? texts.printer_do_not_print : texts.printer_came_out}
            onPress={() => this.settle(trouble, outbox.dismiss)}
            testID="print-trouble-dismiss"
          />
          <ButtonComponent
            style={style}
            buttonStyle={button_surface}
            textStyle={button_text}
            title={isUnsent ? texts.word_retry : texts.printer_print_again}
            loading={this.state.busy === address}
            onPress={() => this.settle(trouble, outbox.retry)}
            testID="print-trouble-retry"
          />
        </View>
      </View>
    );
  };

  override render() {
    const { troubles, aside } = this.state;
    const shown = troubles.filter(trouble => !aside.includes(trouble));
    if (!shown.length) return null;
    return (
      <View style={this.styles.container} pointerEvents="box-none">
        {shown.map(this.renderTrouble)}
      </View>
    );
  }
}

export default withAppearance(PrintTroubleComponent, styles);
