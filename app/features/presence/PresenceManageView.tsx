/*
 * Shows the public page of the business, or of the user where there is no business, and lets
 * people with the rights change it. A missing page leads once to the form for its name, and coming
 * back without one leaves the screen. Switches, theme and fees are saved through one
 * PresenceSaver, and the server's answer is dispatched as PRESENCE_CHANGED. The changed method
 * takes the page from that event into the state, so edits made here and in the forms arrive the
 * same way.
 */
import React from 'react';
import { Linking } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { PresenceApi, type PresenceChange } from '@/api/presence';
import ShareLinkQRComponent from '@/features/documents/ShareLinkQRComponent';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { EventAction, EventManager, EventType } from '@/foundation/EventManager';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import { hasReference } from '@/foundation/logs/ServerError';
import { hasManagerRights } from '@/foundation/permissions';
import { input } from '@/foundation/texts/input';
import { textsOf } from '@/foundation/texts/Localization';
import { presence } from '@/foundation/texts/presences/presence';
import { settings } from '@/foundation/texts/settings';
import { PaymentCollectorMode, PaymentCollectorType } from '@/models/payments/PaymentCollector';
import { SOCIAL_NETWORKS, toSocialLink } from '@/models/presence/publicLinks';
import { CatalogTheme, type WebPresence, WebPresenceButton } from '@/models/presence/WebPresence';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { EntityType } from '@/shell/session/entity';
import { Overview } from '@/ui/archetypes/Overview';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import IconButton from '@/ui/controls/IconButton';
import SwitchTabComponent from '@/ui/controls/SwitchTabComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import EmptySectionComponent from '@/ui/parts/EmptySectionComponent';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';
import { PresenceSaver } from './PresenceSaver';
import { presenceOwner } from './presenceOwner';
import { networkIcons, networkTitle } from './socialNetworks';

const texts = textsOf(input, presence, settings);
const application = () => ApplicationManager.getInstance();

/**
 * Each name serves as the field of the page, the key of the change that is sent, the entry in
 * saving and the end of the testID.
 */
type Switch =
  | 'catalogEnabled'
  | 'allowPaymentStore'
  | 'allowProductDelivery'
  | 'allowServiceDelivery'
  | 'allowCancellationProtection';
/**
 * Null means that no fee was given, which is not the same as 0.
 */
type Fees = Pick<WebPresence, 'protectionFixedFee' | 'protectionPercentageFee'>;

interface Data {
  /** Null where there is no page yet. */
  webPresence: WebPresence | null;
}
interface Extra {
  /**
   * Fields whose request is still running; the switches and the save button of the fees show their
   * loading sign by it.
   */
  saving: (keyof PresenceChange)[];
  /** What is typed and not saved yet. */
  fees: Fees | null;
  /**
   * Stays false until the printers have answered, and the share sheet offers no printing until
   * then.
   */
  canPrint: boolean;
}

/** The public page of the shop: what stands there, and the way to it. */
class PresenceManageView extends Overview<Data, ScreenProps, Extra> {
  /**
   * Settled once when the screen is made, so that loading, saving and the forms opened from here
   * all speak of the same owner.
   */
  private entityType = application().getBusiness() ? EntityType.BUSINESS : EntityType.USER;
  private shareSheet = React.createRef<InstanceType<typeof ShareLinkQRComponent>>();
  /**
   * In the order in which renderFees draws them: the fixed fee, then the rate.
   */
  private feeFields = [React.createRef<AmountField>(), React.createRef<AmountField>()];
  /** Who has left the question for a name without one wants no page now. */
  private hasAskedForName = false;

  about() {
    return {
      name: 'PresenceManageView',
      title: texts.presence_title,
      testID: 'presence-manager',
      event: EventType.PRESENCE_CHANGED,
    };
  }

  protected override extra(): Extra {
    return { saving: [], fees: null, canPrint: false };
  }

  override componentDidMount() {
    super.componentDidMount();
    const { navigation } = this.props;
    // The listener returns its own unsubscribe function, which is kept among the releases.
    this.releases.add(
      navigation.addListener('focus', () => {
        // Focus also comes when the screen first opens, and the flag is still false then. After
        // the form for the name has closed it is true, and a page that was created there has
        // already arrived through changed.
        if (this.hasAskedForName && !this.state.data?.webPresence) navigation.goBack();
      }),
    );
    // Nothing waits for this answer; the page can be used before it comes.
    void PrinterManager.getInstance()
      .hasPrinterCapabilities()
      .then(canPrint => this.setState({ canPrint }));
  }

  /**
   * Without a business the page belongs to the user, who may always edit it. In a business the
   * role has to carry manager rights.
   */
  private get isAllowedToEdit() {
    return !application().getBusiness() || hasManagerRights(application().resolveEntity()?.role);
  }

  async fetch(): Promise<Data> {
    const { userId, businessId } = presenceOwner(this.entityType);
    try {
      return { webPresence: await ConnectionManager.getInstance(PresenceApi).retrieveWebPresence(userId, businessId) };
    } catch (failure) {
      // Only the reference for a page that was not found counts as an empty result. Any other
      // failure is thrown on, or a lost connection would look like a shop without a page.
      const isMissing = hasReference(failure, ErrorReferences.WEB_PRESENCE_NOT_FOUND);
      if (!isMissing) throw failure;
      // The flag keeps a reload from opening the form a second time. People without the rights are
      // not sent there and see an explanation instead.
      if (this.isAllowedToEdit && !this.hasAskedForName) this.handleInitialize();
      return { webPresence: null };
    }
  }

  private handleInitialize() {
    // Set before navigating, because the focus listener and the next fetch both go by it.
    this.hasAskedForName = true;
    navigate(this.props.navigation, Screens.PRESENCE_WEB_NAME_EDIT, { entityType: this.entityType });
  }

  /**
   * The page in the event replaces the loaded one as a whole, so no new request is needed.
   */
  protected override changed({ webPresence }: { webPresence: WebPresence }) {
    this.keep({ data: { webPresence } });
  }

  // What people change ---------------------------------------------------------------------------------------------------

  private saver = new PresenceSaver(async change => {
    const { userId, businessId } = presenceOwner(this.entityType);
    // Null as long as no page is loaded.
    const id = this.state.data?.webPresence?.id ?? null;
    const api = ConnectionManager.getInstance(PresenceApi);
    const webPresence = await api.updateWebPresence(userId, businessId, id, change);
    // The answer is not put into the state here; it goes out as an event, so this screen and other
    // listeners take the same path.
    EventManager.getInstance().dispatchEvent(EventType.PRESENCE_CHANGED, { action: EventAction.UPDATE, webPresence });
  });

  /** Answers whether the server has taken it. */
  private async save(tag: string, change: PresenceChange) {
    const names = Object.keys(change) as (keyof PresenceChange)[];
    // Built from the latest state, since several saves may overlap and each has to add its names
    // to those already there.
    this.setState(({ saving }) => ({ saving: [...saving, ...names] }));
    // Both outcomes become a plain true or false, so the loading signs are cleared after a failure
    // too and callers need no catch of their own.
    const isSaved = await this.saver.save(change).then(
      () => true,
      failure => {
        error(`PresenceManageView/${tag}`, failure);
        this.dialogComponent.current?.present({ title: connectionErrorTitle(failure) });
        return false;
      },
    );
    // Takes out only the names of this change, so another field that is still being saved keeps
    // its sign.
    this.setState(({ saving }) => ({ saving: saving.filter(name => !names.includes(name)) }));
    return isSaved;
  }

  /**
   * After a failure the chosen theme is dropped from the saver. React does not notice a change
   * inside that object, so the redraw that brings the saved theme back has to be forced.
   */
  handleOnCatalogThemeChange = async (catalogTheme: CatalogTheme) => {
    if (await this.save('handleOnCatalogThemeChange', { catalogTheme })) return;
    this.saver.forget('catalogTheme');
    this.forceUpdate();
  };

  handleOnProtectionFeesSave = async () => {
    const { fees } = this.state;
    // Null means that nothing was typed since the last save.
    if (!fees) return;
    // One of the two fees is enough. When both are missing, isValid is called on the fields only
    // for its effect, as its answer is not used.
    if (fees.protectionFixedFee === null && fees.protectionPercentageFee === null) {
      for (const field of this.feeFields) field.current?.isValid();
      return this.dialogComponent.current?.present({ title: texts.input_generic_error });
    }
    // A missing rate is sent as 0, while a missing fixed fee stays null: 300 and no rate become
    // 300 and 0, no fixed fee and 5 stay as they are.
    const change = { ...fees, protectionPercentageFee: fees.protectionPercentageFee ?? 0 };
    if (!(await this.save('handleOnProtectionFeesSave', change))) return;
    // Hands the fields back to the values of the page and hides the save button. A failed save
    // returns before this, so what was typed is kept for another try.
    this.setState({ fees: null });
    this.toastComponent.current?.present(texts.settings_updated, 'positive');
  };

  private openShare(webPresence: WebPresence) {
    const [user, business] = [application().getUser(), application().getBusiness()];
    const isBusiness = this.entityType === EntityType.BUSINESS;
    const link = webPresence.getLink()!;
    const name = (isBusiness ? business?.name : user?.getDisplayName()) ?? '';
    // An empty category name also becomes null, which is why this does not use the nullish
    // operator as the name above does.
    const category = (isBusiness ? business?.businessCategory?.getName() : user?.getCategoryName()) || null;
    const print = () => {
      this.shareSheet.current?.dismiss();
      this.act('PresenceManageView/print', () => PrinterManager.getInstance().printWebPresenceQr(name, category, link));
    };
    const documents = [{ title: texts.presence_print, icon: 'printer-outline', onPress: print, testID: 'print' }];
    // The entry for printing is offered only where a printer can do it; the link and its title are
    // there in either case.
    this.shareSheet.current?.present({ link, title: name, documents: this.state.canPrint ? documents : [] });
  }

  /**
   * Route parameters should be plain data, so the page travels serialized and the form builds its
   * own object from it.
   */
  private edit = (screen: 'PRESENCE_DETAIL' | 'PRESENCE_WEB_NAME_EDIT', webPresence: WebPresence) =>
    navigate(this.props.navigation, Screens[screen], {
      entityType: this.entityType,
      webPresenceSerialized: webPresence.getSerialized(),
    });

  /**
   * Called without a button it opens the form for a new one. The route's own parameters come first
   * in the spread, so the values set here win over them.
   */
  private editButton(webPresence: WebPresence, button = new WebPresenceButton()) {
    navigate(this.props.navigation, Screens.PRESENCE_BUTTON_DETAIL, {
      ...this.props.route.params,
      entityType: this.entityType,
      webPresenceSerialized: webPresence.getSerialized(),
      webPresenceButtonSerialized: button.getSerialized(),
    });
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  protected override buttons() {
    // The share button waits for a page, but the sheet is mounted from the start, so its ref is
    // filled by the time someone presses.
    const webPresence = this.state.data?.webPresence;
    return (
      <>
        {webPresence && (
          <IconButton
            icon="qrcode"
            label={texts.presence_share}
            accent
            onPress={() => this.openShare(webPresence)}
            testID="presence-manager-control-1"
          />
        )}
        <ShareLinkQRComponent ref={this.shareSheet} testIDPrefix="presence-share" />
      </>
    );
  }

  /**
   * A field that is null or undefined shows as off. Without the rights there is no onChange, and
   * the switch still tells how the page is set.
   */
  private renderSwitch(webPresence: WebPresence, name: Switch, title: string, subtitle?: string) {
    return (
      <SwitchRowComponent
        title={title}
        subtitle={subtitle}
        active={webPresence[name] === true}
        loading={this.state.saving.includes(name)}
        onChange={this.isAllowedToEdit ? active => this.save(name, { [name]: active }) : undefined}
        testID={`presence-manager-${name}`}
      />
    );
  }

  private renderAddress(webPresence: WebPresence) {
    // Shown without its scheme, but opened with the whole link.
    const link = webPresence.getLink();
    return (
      <Section
        title={texts.presence_address}
        link={texts.word_edit}
        onPress={this.isAllowedToEdit ? () => this.edit('PRESENCE_WEB_NAME_EDIT', webPresence) : undefined}
        testID="presence-manager-name"
      >
        <OptionRowComponent
          icon="web"
          title={webPresence.webName ?? ''}
          subtitle={link?.replace(/^https?:\/\//, '')}
          onPress={() => link && Linking.openURL(link)}
          testID="presence-manager-open"
        />
      </Section>
    );
  }

  private renderCatalog(webPresence: WebPresence) {
    return (
      <Section title={texts.presence_catalog}>
        {this.renderSwitch(
          webPresence,
          'catalogEnabled',
          texts.presence_catalog_enabled,
          texts.presence_catalog_enabled_text,
        )}
        {this.renderSwitch(webPresence, 'allowProductDelivery', texts.presence_product_delivery)}
        {this.renderSwitch(webPresence, 'allowServiceDelivery', texts.presence_service_delivery)}
      </Section>
    );
  }

  private renderTheme({ catalogTheme }: WebPresence) {
    // Left out entirely without the rights, unlike the switches, which stay visible to everyone.
    if (!this.isAllowedToEdit) return null;
    return (
      <SwitchTabComponent
        leftOption={{ label: texts.presence_theme_light, icon: 'white-balance-sunny', value: CatalogTheme.LIGHT }}
        rightOption={{ label: texts.presence_theme_dark, icon: 'weather-night', value: CatalogTheme.DARK }}
        value={catalogTheme}
        onChange={this.handleOnCatalogThemeChange}
        style={this.theme.mt16}
        testID="presence-manager-theme"
      />
    );
  }

  /** Nothing of it shows before somebody types. */
  private renderFees({ protectionFixedFee, protectionPercentageFee }: WebPresence) {
    // As soon as something is typed, the typed pair replaces both values of the page. With 300 and
    // 5 saved, typing 400 as the fixed fee gives 400 and 5, so a save sends both.
    const fees = this.state.fees ?? { protectionFixedFee, protectionPercentageFee };
    const isMissing = fees.protectionFixedFee === null && fees.protectionPercentageFee === null;
    const change = (change: Partial<Fees>) => this.setState({ fees: { ...fees, ...change } });
    // Reckoned for the two fields together: a value in either one ends the requirement for both.
    const common = { required: isMissing && '', editable: this.isAllowedToEdit };
    return (
      <Section fields>
        <Pair>
          <AmountField
            ref={this.feeFields[0]}
            {...common}
            value={fees.protectionFixedFee}
            onChange={value => change({ protectionFixedFee: value })}
            placeholder={texts.presence_protection_fixed}
            testID="presence-manager-protection-fixed"
          />
          <AmountField
            ref={this.feeFields[1]}
            {...common}
            kind="rate"
            value={fees.protectionPercentageFee}
            onChange={value => change({ protectionPercentageFee: value })}
            placeholder={texts.presence_protection_rate}
            testID="presence-manager-protection-rate"
          />
        </Pair>
        {this.state.fees && (
          <ButtonComponent
            title={texts.word_save}
            loading={this.state.saving.includes('protectionFixedFee')}
            onPress={this.handleOnProtectionFeesSave}
            testID="presence-manager-protection-save"
          />
        )}
      </Section>
    );
  }

  /** Without a merchant nobody could charge the cards. */
  private renderStore(webPresence: WebPresence) {
    const { navigation } = this.props;
    const holder = this.entityType === EntityType.BUSINESS ? application().getBusiness() : application().getUser();
    const online = holder?.getPaymentCollectorByTypeAndMode(PaymentCollectorType.CARD, PaymentCollectorMode.ONLINE);
    // Covers a missing holder, a missing online card collector and one that is not allowed. In all
    // three cases a row that leads to the setup of payments stands in place of the switches.
    if (!online?.isAllowed())
      return (
        <Section title={texts.presence_store}>
          <OptionRowComponent
            title={texts.presence_payments}
            subtitle={texts.presence_payments_merchant}
            onPress={this.isAllowedToEdit ? () => navigate(navigation, Screens.PAYMENT_COLLECTOR_MANAGE) : undefined}
            testID="presence-manager-merchant"
          />
        </Section>
      );
    // The fees appear only when payments and protection are both on. Turning payments off hides
    // the protection switch and its fees, whatever the page still holds for them.
    const isProtected = webPresence.allowCancellationProtection === true;
    return (
      <>
        <Section title={texts.presence_store}>
          {this.renderSwitch(webPresence, 'allowPaymentStore', texts.presence_payments)}
          {webPresence.allowPaymentStore === true &&
            this.renderSwitch(
              webPresence,
              'allowCancellationProtection',
              texts.presence_protection,
              texts.presence_protection_text,
            )}
        </Section>
        {webPresence.allowPaymentStore === true && isProtected && this.renderFees(webPresence)}
      </>
    );
  }

  private renderSocialNetworks(webPresence: WebPresence) {
    // A network that holds only spaces counts as not given.
    const linked = SOCIAL_NETWORKS.filter(network => webPresence[network]?.trim());
    return (
      <Section
        title={texts.presence_social}
        link={texts.word_edit}
        onPress={this.isAllowedToEdit ? () => this.edit('PRESENCE_DETAIL', webPresence) : undefined}
        testID="presence-manager-social"
      >
        {linked.map(network => {
          // Text that makes no link is still shown as it was saved, but the row cannot be pressed.
          const link = toSocialLink(network, webPresence[network]);
          return (
            <OptionRowComponent
              key={network}
              icon={networkIcons[network]}
              title={networkTitle(network)}
              subtitle={link?.replace('https://', '') ?? webPresence[network] ?? ''}
              onPress={link ? () => Linking.openURL(link) : undefined}
              testID="presence-manager-action"
            />
          );
        })}
        {!linked.length && <EmptySectionComponent icon="account-group" title={texts.presence_social_empty} />}
      </Section>
    );
  }

  private renderPageButtons(webPresence: WebPresence) {
    // A page without a list of buttons is treated like one with an empty list, so the hint for the
    // empty section shows in both cases.
    const buttons = webPresence.buttons ?? [];
    return (
      <Section
        title={texts.presence_buttons}
        onPress={this.isAllowedToEdit ? () => this.editButton(webPresence) : undefined}
        testID="presence-manager-add-button"
      >
        {buttons.map(button => (
          <OptionRowComponent
            key={button.id}
            icon="gesture-tap"
            title={button.label ?? ''}
            subtitle={button.url ?? ''}
            onPress={this.isAllowedToEdit ? () => this.editButton(webPresence, button) : undefined}
            testID="presence-manager-control-2"
          />
        ))}
        {!buttons.length && <EmptySectionComponent icon="gesture-tap" title={texts.presence_buttons_empty} />}
      </Section>
    );
  }

  /**
   * Without a page, people who may edit get an empty body, because fetch has sent them to the form
   * for the name; the others read that there is none.
   */
  sections({ webPresence: saved }: Data) {
    if (!saved)
      return [
        {
          body: !this.isAllowedToEdit && (
            <InfoCardComponent icon="web" title={texts.presence_missing} subtitle={texts.presence_missing_text} />
          ),
        },
      ];
    // The sections below draw what the saver returns for the saved page and not the saved page
    // itself, and the forms opened from them receive that same object.
    const webPresence = this.saver.show(saved);
    return [
      { side: true, body: this.renderAddress(webPresence) },
      { side: true, body: this.renderTheme(webPresence) },
      { body: this.renderCatalog(webPresence) },
      { body: this.renderPageButtons(webPresence) },
      { body: this.renderSocialNetworks(webPresence) },
      { body: this.renderStore(webPresence) },
    ];
  }
}

export default withAppearance(PresenceManageView);
