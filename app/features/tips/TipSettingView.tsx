/*
 * Lets an account decide when tips are asked for, which rates are suggested and who receives them.
 * Switches are written one by one, while typed rates are kept as a draft in the state until they
 * are saved together. The saved rates live in ApplicationManager: loading and saving put them
 * there, and the rates getter reads them whenever there is no draft. The rates stay hidden until
 * loading has succeeded or has shown that the account has none.
 */
import { View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { PaymentsApi } from '@/api/payments';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { hasReference } from '@/foundation/logs/ServerError';
import type { Palette } from '@/foundation/palette';
import { session } from '@/foundation/session';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { tipping } from '@/foundation/texts/tips/tipping';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { type SettingSection, SettingsPage } from '@/ui/archetypes/SettingsPage';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import Pair from '@/ui/parts/Pair';
import { TIP_SWITCHES, type TipSwitch, titleKeyOf } from './tipSwitches';

const texts = textsOf(tipping);
/**
 * Functions rather than constants, so the instances are looked up when they are needed and not
 * when the module is loaded.
 */
const application = () => ApplicationManager.getInstance();
const api = () => ConnectionManager.getInstance(PaymentsApi);

/**
 * Counted from 0, as in the list of rates; the labels and test ids add 1.
 */
const PLACES = [0, 1, 2, 3] as const;

const styles = (_colors: Palette) => ({
  rates: { gap: 16, paddingHorizontal: 24, paddingVertical: 24 },
});

interface Extra {
  /** What is typed and not saved yet. */
  rates: (number | null)[] | null;
  /** The rates of the account have been read: before, a save would replace what nobody has seen. */
  isLoaded: boolean;
}

/** When tips are asked for, what is suggested, and who gets them. */
class TipSettingView extends SettingsPage<TipSwitch, ScreenProps, Extra> {
  /**
   * The mounted rate fields by place, filled by their refs, so that saving can ask each whether it
   * is valid.
   */
  private fields = new Map<number, AmountField | null>();

  about() {
    return { name: 'TipSettingView', title: texts.tip_settings, testID: 'tip-settings' };
  }
  protected override extra(): Extra {
    return { rates: null, isLoaded: false };
  }

  override componentDidMount() {
    this.loadData();
  }

  /**
   * Without an owner nothing is loaded and isLoaded stays false, which keeps the rates off the
   * page.
   */
  loadData = () => {
    const owner = session().getOwner();
    if (!owner) return;
    this.load(
      'TipSettingView/loadData',
      async () => {
        try {
          application().setTipSetting(await api().retrieveTipSetting(owner.userId, owner.businessId));
        } catch (failure) {
          // An account that has never set them takes the usual ones.
          const isNew = hasReference(failure, ErrorReferences.GENERAL_RECORD_NOT_FOUND);
          // Other failures, such as a lost connection, don't show that there are no rates. They
          // are passed on to load instead of being taken for a new account.
          if (!isNew) throw failure;
        }
      },
      () => this.setState({ isLoaded: true }),
    );
  };

  /** Those that the payment offers now, whether somebody has set them or not. */
  private get rates() {
    return (
      this.state.rates ??
      application()
        .generateTipValues()
        .map(({ value }): number | null => value)
    );
  }

  /**
   * The first change copies all four rates into the draft, so later ones start from it. From 0.05,
   * 0.1, 0.15 and 0.2, typing 0.07 at place 0 gives 0.07, 0.1, 0.15 and 0.2. Having a draft is
   * also what brings up the save button.
   */
  handleOnChangeRate = (place: number, rate: number | null) =>
    this.setState({ rates: this.rates.map((known, at) => (at === place ? rate : known)) });

  handleOnPressContinue = () => {
    const owner = session().getOwner();
    // One invalid field stops the whole save, since the four rates go out in one request. A field
    // whose ref is null counts as invalid.
    if (!owner || ![...this.fields.values()].every(field => field?.isValid())) return;
    // A rate that was emptied is sent as 0.
    const [rate1, rate2, rate3, rate4] = this.rates.map(rate => rate ?? 0);
    this.act(
      'TipSettingView/handleOnPressContinue',
      () => api().updateTipSettings(owner.userId, owner.businessId, rate1, rate2, rate3, rate4),
      saved => {
        // The saved rates must be in place before the draft is dropped, because the getter falls
        // back on them; the other way round, the old ones could be shown again. Dropping the draft
        // hides the save button.
        application().setTipSetting(saved);
        this.setState({ rates: null });
        this.toastComponent.current?.present(texts.tip_settings_saved, 'positive');
      },
    );
  };

  /** Nobody is asked only at some payments when nobody is asked at all. */
  protected override async write(...[owner, option, active]: Parameters<SettingsPage<TipSwitch>['write']>) {
    // The popup is written first. If that fails, the error ends this method and the card-only
    // option stays as it was.
    await super.write(owner, option, active);
    // The second write happens only if the card-only option is on. Turning the popup on again
    // doesn't bring it back.
    if (option === 'SALE_TIP_POPUP' && !active && this.read('SALE_TIP_ONLY_CARD_PAYMENT'))
      await super.write(owner, 'SALE_TIP_ONLY_CARD_PAYMENT', false);
  }

  /**
   * An arrow function, so it can be handed to map as it is and still reach this page's fields and
   * state.
   */
  private renderRate = (place: number) => (
    <AmountField
      key={place}
      ref={field => {
        // The braces keep the ref from returning the Map that set() gives back.
        this.fields.set(place, field);
      }}
      kind="rate"
      value={this.rates[place]}
      onChange={rate => this.handleOnChangeRate(place, rate)}
      placeholder={fillText(texts.tip_settings_rate, { number: place + 1 })}
      testID={`tip-settings-rate-${place + 1}`}
    />
  );

  private renderRates() {
    const [first, second, third, fourth] = PLACES.map(this.renderRate);
    return (
      <View key="rates" style={this.styles.rates}>
        <Pair>
          {first}
          {second}
        </Pair>
        <Pair>
          {third}
          {fourth}
        </Pair>
        {this.state.rates && (
          <ButtonComponent title={texts.word_save} onPress={this.handleOnPressContinue} testID="tip-settings-save" />
        )}
      </View>
    );
  }

  /**
   * The subtitle's key is the title's key followed by "_text", so a new switch needs both texts.
   */
  private switches = (options: readonly TipSwitch[]) =>
    options.map(option => {
      const title = titleKeyOf(option);
      return { option, title: texts[title], subtitle: texts.getString(`${title}_text`) };
    });

  /**
   * What is shown depends on two switches. With SALE_TIP off, that switch alone remains, so tips
   * can be turned on again. With it on but the popup off, only the card-only option is left out.
   * The rates also wait for isLoaded; until then their row is false.
   */
  sections(): SettingSection<TipSwitch>[] {
    const takesTips = this.read('SALE_TIP');
    const isAsked = this.read('SALE_TIP_POPUP');
    const asking = TIP_SWITCHES.asking.filter(
      option => option === 'SALE_TIP' || (takesTips && (isAsked || option !== 'SALE_TIP_ONLY_CARD_PAYMENT')),
    );
    return [
      { title: texts.tip_settings_asking, rows: this.switches(asking) },
      { title: texts.tip_settings_rates, rows: [takesTips && this.state.isLoaded && this.renderRates()] },
      { title: texts.tip_settings_receivers, rows: takesTips ? this.switches(TIP_SWITCHES.receivers) : [] },
    ];
  }
}

export default withAppearance(TipSettingView, styles);
