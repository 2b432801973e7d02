import type { ReactNode } from 'react';
import { ScrollView, Text, View } from 'react-native';
import { AccountsApi, ExternalTokenOrigin } from '@/api/accounts';
import { ConnectionManager } from '@/api/ConnectionManager';
import { FiscalRecordsApi, type LiteVerifactuState } from '@/api/fiscalRecords';
import MapAddressComponent from '@/features/onboarding/address/MapAddressComponent';
import { completeOpening } from '@/features/onboarding/openingSteps';
import { SettingsScreen } from '@/features/settings/SettingsScreen';
import { SettingsActionType } from '@/features/settings/setting';
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { EventManager, EventType } from '@/foundation/EventManager';
import { businessOpening } from '@/foundation/texts/businesses/businessOpening';
import { home } from '@/foundation/texts/home';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { liteOnboarding } from '@/foundation/texts/lites/liteOnboarding';
import { liteShop } from '@/foundation/texts/lites/liteShop';
import { liteTill } from '@/foundation/texts/lites/liteTill';
import { BusinessType } from '@/models/business/Business';
import type { Address } from '@/models/places/Address';
import { BusinessUserStatus } from '@/models/team/BusinessUser';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { StateManager } from '@/shell/session/StateManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { LitePalette } from '@/ui/base/LitePalette';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import LinkButtonComponent from '@/ui/controls/LinkButtonComponent';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';
import BottomSheetSafeAreaMarginComponent from '@/ui/sheets/BottomSheetSafeAreaMarginComponent';
import { LitePayButton } from '../LitePayButton';
import { AuthorizeStep } from './AuthorizeStep';
import { CodeStep } from './CodeStep';
import { type AddressTarget, FiscalStep } from './FiscalStep';
import styles from './LiteOnboardingView.styles';
import { ModeStep } from './ModeStep';
import { SeriesStep } from './SeriesStep';
import {
  areSeriesValid,
  backFrom,
  COUNTED,
  fiscalReady,
  isPlaced,
  readState,
  type Said,
  type Step,
  type StepProps,
  stepForStatus,
  withAddress,
} from './steps';
import { DoneStep, WelcomeStep } from './WelcomeStep';

const texts = textsOf(businessOpening, home, liteTill, liteShop, liteOnboarding);

const app = () => ApplicationManager.getInstance();
const api = () => ConnectionManager.getInstance(FiscalRecordsApi);

interface State extends Said {
  step: Step;
  /** Where the certificate is sent to; null until there is a key for it. */
  link: string | null;
  /** The address that is written now. */
  editing: AddressTarget | null;
}

interface Page {
  content: ReactNode;
  title: string;
  isReady?: boolean;
  onPress: () => unknown;
}

/**
 * Before a simple till sells, its shop registers with the Spanish tax office. Shops with the full till come here from the
 * settings. Each step is kept as soon as it is taken.
 */
class LiteOnboardingView extends SettingsScreen<ScreenProps, State> {
  override state: State = { ...readState({}), accepted: false, step: 'ventajas', link: null, editing: null };
  /** What somebody new was asked on a page of its own. */
  private asked: Screens | null = null;
  /** She works in a shop of somebody else. */
  private joins = false;

  private get businessId() {
    return app().getBusiness()?.id ?? null;
  }

  /** Somebody has come from elsewhere and can go back there. */
  private get isVisit() {
    return this.props.navigation.canGoBack();
  }

  override componentDidMount() {
    super.componentDidMount();
    this.listen(EventType.LITE_STATUS_CHANGED, this.handleLiteStatus);
    this.releases.add(this.props.navigation.addListener('focus', this.handleOnFocus));
    // Whoever has sent the certificate from this very device comes back from another application.
    this.listen(EventType.APPLICATION_OPENNED, () => this.state.step === 'qr' && this.lookForCredential());
    this.loadState();
  }

  loadState = () => {
    const { businessId } = this;
    if (!businessId) return;
    return this.load('LiteOnboardingView/loadState', () => api().retrieveLiteVerifactuState(businessId), this.resume);
  };

  /** Goes on where the shop stands: another till may have come further, or this one could not ask when it started. */
  private resume = (state: LiteVerifactuState) => {
    const step = stepForStatus(state.activationStatus);
    if (step === 'done') app().setLiteVerifactuReady(true);
    this.setState({ step, ...readState(state) });
    if (step === 'qr') this.prepareQr();
  };

  // Somebody new ---------------------------------------------------------------------------------------------------------

  /** Who she is, what her shop is called and where it is: what the first sale cannot do without. */
  private findMissing(): Screens | null {
    if (StateManager.getInstance().getNextScreen() === Screens.PERSONAL_INFORMATION)
      return Screens.PERSONAL_INFORMATION;
    const business = app().getBusiness();
    if (!business) return this.joins ? Screens.BUSINESS_JOIN_EXPRESS : Screens.BUSINESS_INFORMATION;
    const isBegun = business.getPendingOnboardings().length > 0;
    return isBegun && !business.businessDetail?.address?.firstLine ? Screens.BUSINESS_ADDRESS_DETAIL : null;
  }

  private handleOnPressBegin = () => {
    this.joins = false;
    return this.begin();
  };

  private handleOnPressJoin = () => {
    this.joins = true;
    return this.begin();
  };

  private begin() {
    this.asked = this.findMissing();
    if (this.asked) return navigate(this.props.navigation, this.asked, { businessType: BusinessType.REGISTERED });
    if (!StateManager.getInstance().getNextScreen()) return this.setState({ step: 'mode' });
    return this.act(
      'LiteOnboardingView/begin',
      async () => {
        await completeOpening(app().getBusiness());
        return api().retrieveLiteVerifactuState(this.businessId!);
      },
      state => this.setState({ ...readState(state), step: 'mode' }),
    );
  }

  /** Whoever has answered is led on; whoever has gone back stays. */
  private handleOnFocus = () => {
    const { asked } = this;
    this.asked = null;
    if (asked && this.findMissing() !== asked) this.begin();
  };

  // Step by step ---------------------------------------------------------------------------------------------------------

  continueMode = () => {
    const { businessId } = this;
    const { mode } = this.state;
    if (!businessId || !mode) return;
    return this.act(
      'LiteOnboardingView/continueMode',
      () => api().saveLiteMode(businessId, mode),
      () => this.setState({ step: 'fiscal' }),
    );
  };

  continueFiscal = () => {
    const { businessId } = this;
    const { mode, taxId, legalName, address, ...about } = this.state;
    if (!businessId || !mode || !fiscalReady(this.state)) return;
    const isOwn = mode === 'business';
    return this.act(
      'LiteOnboardingView/continueFiscal',
      async () => {
        await api().saveLiteFiscal(businessId, {
          verifactuMode: mode,
          taxId: isOwn ? null : taxId.trim(),
          legalName: isOwn ? null : legalName.trim(),
          address,
          legalRepresentativeName: about.representativeName.trim() || null,
          legalRepresentativeTaxId: about.representativeTaxId.trim() || null,
          legalRepresentativeAddress: about.representativeAddress,
        });
        return api().retrieveLiteVerifactuState(businessId);
      },
      this.resume,
    );
  };

  /** A new key ends the one before it. */
  prepareQr = () => {
    const { businessId } = this;
    const userId = app().getUser()?.id;
    if (!userId || !businessId) return;
    this.setState({ link: null });
    return this.act(
      'LiteOnboardingView/prepareQr',
      async () => {
        const { VERIFACTU } = ExternalTokenOrigin;
        const { token } = await ConnectionManager.getInstance(AccountsApi).createExternalToken(
          userId,
          businessId,
          VERIFACTU,
        );
        const home = DeveloperConstants.TANDREL_VERIFACTU.replace(/\/$/, '');
        if (!token || !home) throw new Error('verifactu-link-unavailable');
        return `${home}/verifactu/setup/${encodeURIComponent(token)}`;
      },
      link => this.setState({ link }),
    );
  };

  handleLiteStatus = ({ activationStatus }: { activationStatus: string }) => {
    if (this.state.step === 'qr' && activationStatus === 'credential_uploaded') this.lookForCredential();
  };

  /** With the certificate may have come the name under which it sells. */
  private lookForCredential() {
    const { businessId } = this;
    if (!businessId) return;
    return this.load(
      'LiteOnboardingView/lookForCredential',
      () => api().retrieveLiteVerifactuState(businessId),
      state => {
        const step = stepForStatus(state.activationStatus);
        if (this.state.step === 'qr' && step !== 'qr') this.setState({ ...readState(state), step, link: null });
      },
      { quiet: true },
    );
  }

  closeAuthorization = () => {
    const { businessId } = this;
    if (!businessId || !this.state.accepted) return;
    return this.act(
      'LiteOnboardingView/closeAuthorization',
      () => api().closeLiteAuthorization(businessId),
      () => this.setState({ step: 'series' }),
    );
  };

  saveSeries = () => {
    const { businessId } = this;
    const { series } = this.state;
    if (!businessId || !areSeriesValid(series)) return;
    const sent = series.map(one => ({ ...one, series: one.series.trim(), nextNumber: Number(one.nextNumber) }));
    return this.act(
      'LiteOnboardingView/saveSeries',
      () => api().saveLiteSeries(businessId, sent),
      () => {
        app().setLiteVerifactuReady(true);
        this.setState({ step: 'done' });
      },
    );
  };

  finish = () => {
    if (this.isVisit) this.props.navigation.goBack();
    else EventManager.getInstance().dispatchEvent(EventType.NAVIGATION_STATE_REFRESHED);
  };

  goBack = () => {
    const step = backFrom[this.state.step];
    if (!step) return this.props.navigation.goBack();
    this.setState({ step, link: null });
    if (step === 'qr') this.prepareQr();
  };

  /** Whoever came here by mistake gets her device back. */
  private handleOnPressLeave = () => {
    const leave = (action: SettingsActionType) => () => this.press({ type: 'action', action });
    this.situation.choose(texts.lite_onboarding_leave, [
      { title: texts.lite_settings_leave, icon: 'storefront-outline', onPress: leave(SettingsActionType.EXIT_MODE) },
      { title: texts.lite_settings_logout, icon: 'logout', onPress: leave(SettingsActionType.LOGOUT) },
    ]);
  };

  // An address -----------------------------------------------------------------------------------------------------------

  private pickAddress = (editing: AddressTarget) => this.setState({ editing });

  /** The office wants to know the place, too. */
  confirmFiscalAddress = (address: Address) => {
    const { editing } = this.state;
    if (!isPlaced(address)) this.dialogComponent.current?.present({ title: texts.lite_onboarding_address_unplaced });
    else {
      const said = editing === 'address' ? withAddress(this.state, address) : { [editing!]: address };
      this.setState({ ...said, editing: null } as never);
    }
  };

  private renderAddress(target: AddressTarget) {
    const { address, [target]: known } = this.state;
    return this.frameSettings(
      null,
      <MapAddressComponent
        // Most people who stand for a small shop live off the address that they have just written.
        address={known ?? address ?? undefined}
        title={target === 'address' ? texts.lite_onboarding_address : texts.lite_onboarding_representative_address}
        testIDPrefix="lite-onboarding-address"
        unplaced={texts.lite_onboarding_address_unplaced}
        onAddressSelected={this.confirmFiscalAddress}
        onPressBack={() => this.setState({ editing: null })}
      />,
    );
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  private pageOf(step: Step): Page {
    const { mode, accepted, series, link } = this.state;
    const props: StepProps = { said: this.state, change: changes => this.setState(changes as State) };
    const pages: Record<Step, Page> = {
      ventajas: { content: <WelcomeStep />, title: texts.lite_onboarding_start, onPress: this.handleOnPressBegin },
      mode: {
        content: <ModeStep {...props} />,
        title: texts.word_continue,
        isReady: !!mode,
        onPress: this.continueMode,
      },
      fiscal: {
        content: <FiscalStep {...props} pickAddress={this.pickAddress} />,
        title: texts.word_continue,
        isReady: fiscalReady(this.state),
        onPress: this.continueFiscal,
      },
      qr: {
        content: <CodeStep link={link} isOwn={mode === 'business'} />,
        title: texts.lite_onboarding_qr_regenerate,
        onPress: this.prepareQr,
      },
      authorize: {
        content: <AuthorizeStep {...props} />,
        title: texts.lite_onboarding_authorize_action,
        isReady: accepted,
        onPress: this.closeAuthorization,
      },
      series: {
        content: <SeriesStep {...props} />,
        title: texts.lite_onboarding_activate,
        isReady: areSeriesValid(series),
        onPress: this.saveSeries,
      },
      done: {
        content: <DoneStep {...props} />,
        title: this.isVisit ? texts.word_done : texts.lite_onboarding_start_sales,
        onPress: this.finish,
      },
    };
    return pages[step];
  }

  private renderHeader() {
    const { step, commercialName } = this.state;
    const place = COUNTED.indexOf(step);
    const title = step === 'done' ? texts.lite_onboarding_done_title : commercialName;
    return (
      <>
        <BottomSheetSafeAreaMarginComponent type="top" />
        <View style={this.styles.header}>
          {(backFrom[step] || this.isVisit) && (
            <Touchable
              style={this.styles.icon}
              onPress={this.goBack}
              accessibilityLabel={texts.word_back}
              testID="lite-onboarding-go-back"
            >
              <Icon name="chevron-left" size={28} color={LitePalette.icon} />
            </Touchable>
          )}
          <Text style={this.styles.brand} numberOfLines={1}>
            {[texts.lite_onboarding_brand, title].filter(Boolean).join(' · ')}
          </Text>
          {place >= 0 && (
            <Text style={this.styles.count}>
              {texts.formatString(texts.lite_onboarding_step, place + 1, COUNTED.length)}
            </Text>
          )}
          {step !== 'done' && !this.isVisit && (
            <Touchable
              style={this.styles.icon}
              onPress={this.handleOnPressLeave}
              accessibilityLabel={texts.lite_onboarding_leave}
              testID="lite-onboarding-leave"
            >
              <Icon name="dots-vertical" color={LitePalette.icon} />
            </Touchable>
          )}
        </View>
        {place >= 0 && (
          <View style={this.styles.track} aria-hidden>
            {COUNTED.map((one, at) => (
              <View key={one} style={[this.styles.part, at <= place && this.styles.part_passed]} />
            ))}
          </View>
        )}
      </>
    );
  }

  /** Whoever has asked a shop already, or was asked by one, sees how that stands. */
  private renderJoin() {
    const { REQUESTED, INVITED } = BusinessUserStatus;
    const known = app()
      .getUser()
      ?.businessUsers?.find(({ status }) => status === REQUESTED || status === INVITED);
    const name = known?.business?.name ?? '';
    const state =
      known?.status === INVITED ? fillText(texts.home_join, { name }) : `${texts.business_waiting}: ${name}`;
    const showState = () =>
      navigate(this.props.navigation, Screens.BUSINESS_JOIN_WAITING_EXPRESS, {
        businessUserSerialized: known!.getSerialized(),
      });
    return (
      <LinkButtonComponent
        title={known ? state : texts.lite_onboarding_join}
        onPress={known ? showState : this.handleOnPressJoin}
        style={this.theme.align_self_center}
        lite
        testID="lite-onboarding-join"
      />
    );
  }

  override render() {
    const { step, editing, mode } = this.state;
    if (editing) return this.renderAddress(editing);
    const { content, title, isReady = true, onPress } = this.pageOf(step);
    return this.frameSettings(
      null,
      <View style={this.styles.page}>
        {this.renderHeader()}
        <ScrollView
          key={step}
          style={this.theme.flex_1}
          contentContainerStyle={this.styles.scroll}
          keyboardShouldPersistTaps="handled"
        >
          {content}
        </ScrollView>
        <View style={this.styles.foot}>
          <LitePayButton title={title} disabled={!isReady} onPress={onPress} testID="lite-onboarding-press" />
          {step === 'ventajas' && !this.businessId && this.renderJoin()}
          {step === 'done' && this.isVisit && mode && (
            <LinkButtonComponent
              title={texts.lite_onboarding_change}
              onPress={() => this.setState({ step: 'fiscal' })}
              style={this.theme.align_self_center}
              lite
              testID="lite-onboarding-change"
            />
          )}
        </View>
        <BottomSheetSafeAreaMarginComponent type="bottom" />
      </View>,
    );
  }
}

export default withAppearance(LiteOnboardingView, styles);
