/*
 * Lists the delivery platforms connected to the owner and lets Uber Eats be connected or
 * disconnected. Connecting asks the server for an authorization address and opens it, in a web
 * view whose addresses are watched or in a browser tab that cannot be. After that a waiting sheet
 * polls the provider list until the platform shows up. Both the polling and other senders report
 * through EXTERNAL_PROVIDER_COMPLETION, whose handler closes the sheet, reloads the list and
 * offers to create a menu. Two flags, reset at each attempt, keep repeated pages and events from
 * acting twice.
 */
import React from 'react';
import { Linking } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { DeliveryProvidersApi, type ExternalProvider, UBER_EATS } from '@/api/deliveryProviders';
import { EventManager, EventType } from '@/foundation/EventManager';
import { getFormattedDate } from '@/foundation/format/dateFields';
import { error } from '@/foundation/logs/errors';
import { isNotConnected } from '@/foundation/logs/ServerError';
import { type Owner, session } from '@/foundation/session';
import { deliveryProviders } from '@/foundation/texts/deliveryProviders';
import { textsOf } from '@/foundation/texts/Localization';
import { uber } from '@/foundation/texts/uber';
import { handover } from '@/platform/handover';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import ActionSheet from '@/ui/archetypes/ActionSheet';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import IconButton from '@/ui/controls/IconButton';
import PersonRow from '@/ui/lists/PersonRow';
import { readAuthorizationPage } from './authorizationPages';
import UberEatsWaitingComponent from './UberEatsWaitingComponent';

const texts = textsOf(deliveryProviders, uber);
const api = () => ConnectionManager.getInstance(DeliveryProvidersApi);

/** Has a page of its own among the finances. */
const BANK = 'dizizov';
/** People see that the last page has loaded before it closes. */
const READING_MS = 1500;
/**
 * Pause between leaving the web page and presenting a dialog or the waiting sheet on this screen.
 */
const CLOSING_MS = 300;

type Provider = ExternalProvider & { id: number };

const nameOf = ({ type }: ExternalProvider) => (type === UBER_EATS ? 'Uber Eats' : type);

/** Which delivery platforms send their orders here. */
class ExternalProviderManagerView extends RecordList<Provider> {
  private options = React.createRef<InstanceType<typeof ActionSheet>>();
  private waitingSheet = React.createRef<InstanceType<typeof UberEatsWaitingComponent>>();
  /** Each attempt to connect ends once, however many pages and messages say so. */
  private uberEatsCallbackHandled = false;
  /**
   * Set by the first completion event. It makes later ones do nothing and keeps the waiting sheet
   * from opening when the connection is already complete.
   */
  private uberEatsNotificationReceived = false;

  about() {
    return {
      name: 'ExternalProviderManagerView',
      title: texts.external_provider_title,
      testID: 'external-provider-manager',
      empty: texts.external_provider_empty,
      emptyText: texts.external_provider_empty_text,
      icon: 'moped-outline',
      add: texts.external_provider_connect,
    };
  }

  override componentDidMount() {
    super.componentDidMount();
    this.listen(EventType.EXTERNAL_PROVIDER_COMPLETION, this.handleOnExternalProviderCompletion);
  }

  async fetch({ userId, businessId }: Owner) {
    const providers = await api().getExternalProviders(userId, businessId);
    // The bank is left out here, so lookForCompletion, which also uses fetch, does not see it
    // either.
    return providers.filter(({ type }) => type !== BANK) as Provider[];
  }

  protected override canAdd() {
    return ApplicationManager.getInstance().hasProfessionalPermission();
  }

  open(provider: Provider | null) {
    // Only null, which stands for adding, opens the choice of platforms; pressing a provider that
    // is already listed does nothing.
    if (provider) return;
    this.options.current?.present({
      actions: [{ title: 'Uber Eats', icon: 'food', onPress: this.handleOnPressUberEatsConnect }],
    });
  }

  // Connecting -----------------------------------------------------------------------------------------------------------

  handleOnPressUberEatsConnect = () => {
    const owner = session().getOwner();
    if (!owner) return;
    // Without this reset a second attempt on the same screen would ignore its callback page and
    // its completion event.
    this.uberEatsCallbackHandled = this.uberEatsNotificationReceived = false;
    this.act(
      'ExternalProviderManagerView/handleOnPressUberEatsConnect',
      () => api().getUberEatsAuthorizeUrl(owner.userId, owner.businessId),
      ({ action, authorizeUrl }) => {
        // The store needs no authorization page in this case, so the success dialog follows at
        // once.
        if (action === 'registered') return this.finish();
        if (authorizeUrl) this.authorize(authorizeUrl);
      },
    );
  };

  /** A browser cannot look into the pages of others: there they open in a window of their own. */
  private authorize(url: string) {
    // With tabs no address comes back to this screen, so the waiting sheet opens right away and
    // polling alone has to notice the connection.
    if (handover.hasTabs) {
      Linking.openURL(url).catch(failure => error('ExternalProviderManagerView/authorize', failure));
      return this.waitingSheet.current?.present();
    }
    navigate(this.props.navigation, Screens.WEBVIEW, {
      title: texts.uber_eats_sync,
      url,
      backgroundColor: '#FFFFFF',
      hideShare: true,
      incognito: true,
      onNavigationStateChange: this.handleUberEatsWebViewUrlChange,
    });
  }

  handleUberEatsWebViewUrlChange = (url: string) => {
    // Once a page has been recognized, further address changes count for nothing; otherwise each
    // redirect would schedule another closing and another dialog.
    const page = this.uberEatsCallbackHandled ? null : readAuthorizationPage(url);
    if (!page) return;
    this.uberEatsCallbackHandled = true;
    const isAllowed = page.kind === 'callback';
    // After a callback the page closes at 1500 ms and the sheet may open at 1800 ms; after a
    // refusal the page closes without a reading pause and the dialog comes about 300 ms later.
    this.later(isAllowed ? READING_MS : 0, () => {
      this.closeWebPage();
      this.later(CLOSING_MS, () => {
        // The details stand on lines of their own below the general text, and when the page gave
        // none only that text remains. After an approval the flag is read this late because the
        // completion event may have arrived during the pauses, and a sheet opened then would wait
        // for something already done.
        if (!isAllowed) this.say(texts.uber_eats_error_title, [texts.uber_eats_error_text, ...page.details].join('\n'));
        else if (!this.uberEatsNotificationReceived) this.waitingSheet.current?.present();
      });
    });
  };

  /** She may have closed it herself, and be somewhere else by now. */
  private closeWebPage() {
    const { navigation } = this.props;
    // Going back is right only while the web page is the topmost route; otherwise it would take
    // her away from another screen.
    if (navigation.getState().routes.at(-1)?.name === Screens.WEBVIEW) navigation.goBack();
  }

  private say = (title: string, text: string) =>
    this.dialogComponent.current?.present({ title: `${title}\n\n${text}`, buttonPositiveTitle: texts.word_ok });

  handleOnUberEatsWaitingTimeout = () =>
    this.say(texts.uber_eats_waiting_timeout_title, texts.uber_eats_waiting_timeout_text);

  /** The server knows first. */
  private lookForCompletion = async () => {
    const owner = session().getOwner();
    // A failed request counts as an empty list, so a lost connection does not end the waiting: the
    // sheet simply asks again at its next look.
    const providers = owner ? await this.fetch(owner).catch(() => []) : [];
    // Goes through the event instead of calling finish, so that the flag in the handler also
    // covers a completion that was announced from elsewhere in the meantime.
    if (providers.some(({ type }) => type === UBER_EATS))
      EventManager.getInstance().dispatchEvent(EventType.EXTERNAL_PROVIDER_COMPLETION);
  };

  handleOnExternalProviderCompletion = () => {
    // A poll and another sender may both report the same connection; the second report must not
    // reload and congratulate again.
    if (this.uberEatsNotificationReceived) return;
    this.uberEatsNotificationReceived = true;
    // The sheet goes first, which also ends its polling, so that the dialog of finish does not
    // meet it on the screen.
    this.waitingSheet.current?.dismiss();
    this.finish();
  };

  private async finish() {
    // The list is reloaded before the dialog appears, so the new platform can already be seen
    // behind it.
    await this.pages.load('refresh');
    this.dialogComponent.current?.present({
      title: `Uber Eats\n\n${texts.external_provider_connected}`,
      buttonPositiveTitle: texts.external_provider_menu,
      buttonNegativeTitle: texts.word_close,
      buttonPositiveOnPress: this.handleOnPressCreateMenu,
    });
  }

  handleOnPressCreateMenu = () => navigate(this.props.navigation, Screens.CATALOG_MENU);

  protected override presentFailure(failure: unknown) {
    // This kind of failure gets a message about missing access to the platform; everything else is
    // left to the base class.
    if (isNotConnected(failure)) this.dialogComponent.current?.present({ title: texts.external_provider_no_access });
    else super.presentFailure(failure);
  }

  // Disconnecting --------------------------------------------------------------------------------------------------------

  handleOnPressDisconnect = (provider: Provider) =>
    this.dialogComponent.current?.present({
      title: `${texts.external_provider_disconnect_confirmation}\n\n${nameOf(provider)}`,
      buttonPositiveTitle: texts.external_provider_disconnect,
      buttonPositiveStyle: this.theme.background_destructive,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: this.executeDisconnect,
    });

  /**
   * Takes no provider, since the server call names only the user and the business. This works
   * because row offers the button for Uber Eats alone.
   */
  private executeDisconnect = () => {
    const owner = session().getOwner();
    if (!owner) return;
    this.act(
      'ExternalProviderManagerView/executeDisconnect',
      () => api().deactivateUberEats(owner.userId, owner.businessId),
      () => this.pages.load('refresh'),
    );
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  row(provider: Provider) {
    const { id, type, storeId, createdAt } = provider;
    const store = storeId && `${texts.external_provider_store_id}: ${storeId}`;
    // Ending a connection takes the same permission as adding one, and a platform other than Uber
    // Eats has no call here that could end it.
    const canEnd = type === UBER_EATS && this.canAdd();
    return new PersonRow({
      id,
      name: nameOf(provider),
      text: store || (createdAt ? getFormattedDate(createdAt) : ''),
      placeholderIcon: type === UBER_EATS ? 'food' : 'connection',
      height: 80,
      children: canEnd ? (
        <IconButton
          icon="link-off"
          label={texts.external_provider_disconnect}
          onPress={() => this.handleOnPressDisconnect(provider)}
          testID="external-provider-manager-control-2"
        />
      ) : undefined,
    });
  }

  override renderBoard() {
    return (
      <>
        {super.renderBoard()}
        <ActionSheet ref={this.options} testID="external-provider-options" />
        <UberEatsWaitingComponent
          ref={this.waitingSheet}
          onLook={this.lookForCompletion}
          onTimeout={this.handleOnUberEatsWaitingTimeout}
        />
      </>
    );
  }
}

export default withAppearance(ExternalProviderManagerView);
