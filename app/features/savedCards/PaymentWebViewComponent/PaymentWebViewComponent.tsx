import React from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { AccountsApi, ExternalTokenOrigin } from '@/api/accounts';
import { ConnectionManager } from '@/api/ConnectionManager';
import { error } from '@/foundation/logs/errors';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { textsOf } from '@/foundation/texts/Localization';
import { savedCards } from '@/foundation/texts/payments/savedCards';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { AppearanceManager } from '@/ui/base/AppearanceManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import { CollectPage } from './CollectPage';
import { buildCollectUrl, type CollectMode, type CollectRequest, withoutToken } from './collectUrl';

const texts = textsOf(savedCards);

/** What the page hands over for a card: it serves once, and tells nothing of the number. */
interface CollectedCard {
  token: string;
  last4?: string;
}

/** How a submission ended. */
export type Collected =
  | { name: 'taken'; card: CollectedCard }
  /** Something is wrong with what was typed. The page has said so, and goes on. */
  | { name: 'wrong'; message: string | null }
  /** It has not answered, and may be sent again. */
  | { name: 'silent' }
  /** The page can do nothing more for this person: it has run out, or was refused. */
  | { name: 'ended'; message: string | null };

interface PaymentWebViewProps extends CollectRequest {
  formType?: string;
  /** The page is there and can be filled in. */
  onReady?: () => void;
  /** It does not open, or has run out before anybody has sent it. */
  onEnded?: () => void;
  style?: StyleProp<ViewStyle>;
}

interface State {
  webViewUrl: string;
  webViewReady: boolean;
  webViewHeight: number;
}

/** Until the page has told how high it is. */
const FIRST_HEIGHT = 260;
/** A page that has said nothing by then does not come. */
const OPENING_MS = 20_000;
/** A card processor takes its time. */
const ANSWER_MS = 45_000;

const modeOf = (formType?: string): CollectMode => (formType === 'bank' ? 'bank' : 'card');

/**
 * The page on which a card is typed, in its place on a screen. The number never passes through the application: the page
 * sends it to the processor and hands over a token.
 */
class PaymentWebViewComponent extends ManagedComponent<PaymentWebViewProps, State> {
  override state: State = { webViewUrl: '', webViewReady: false, webViewHeight: FIRST_HEIGHT };
  private webViewRef = React.createRef<CollectPage>();
  private collectMode = modeOf(this.props.formType);
  private pendingCollectMode: CollectMode | null = null;
  private collectReportedReady = false;
  private tell: ((collected: Collected) => void) | null = null;

  override componentDidMount() {
    this.initialize();
    this.later(OPENING_MS, () => {
      if (!this.collectReportedReady) this.props.onEnded?.();
    });
  }

  override componentDidUpdate({ formType }: PaymentWebViewProps) {
    const mode = modeOf(this.props.formType);
    if (mode !== modeOf(formType) && this.props.godaddyMid) this.requestCollectMode(mode);
  }

  private async initialize() {
    const app = ApplicationManager.getInstance();
    try {
      const server = ConnectionManager.getInstance(AccountsApi);
      const [user, business] = [app.getUser()?.id ?? null, app.getBusiness()?.id ?? null];
      const { token } = await server.createExternalToken(user, business, ExternalTokenOrigin.CARD);
      const look = {
        language: texts.getLanguage(),
        theme: AppearanceManager.getInstance().getApplicationTheme(),
        colors: this.colors,
      };
      this.setState({ webViewUrl: buildCollectUrl(token, this.collectMode, this.props, look) });
    } catch (failure) {
      error('PaymentWebViewComponent/initialize', failure);
      this.props.onEnded?.();
    }
  }

  /** Sends what was typed, and answers once, how often the page may speak. */
  submit(): Promise<Collected> {
    return new Promise(resolve => {
      this.tell = resolve;
      this.webViewRef.current?.post(JSON.stringify({ type: 'SUBMIT' }));
      this.later(ANSWER_MS, () => resolve({ name: 'silent' }));
    });
  }

  /** Until the page can hear, the last wish waits. */
  private requestCollectMode(mode: CollectMode) {
    if (mode === this.collectMode && !this.pendingCollectMode) return;
    if (!this.collectReportedReady) {
      this.pendingCollectMode = mode;
      return;
    }
    this.pendingCollectMode = null;
    this.collectMode = mode;
    this.webViewRef.current?.post(JSON.stringify({ type: 'COLLECT_MODE', mode }));
  }

  private handleOnReady() {
    this.collectReportedReady = true;
    if (this.pendingCollectMode) this.requestCollectMode(this.pendingCollectMode);
    this.props.onReady?.();
  }

  private end(message: string | null) {
    if (this.tell) this.tell({ name: 'ended', message });
    else this.props.onEnded?.();
  }

  private handleOnMessage = (text: string) => {
    const { type, height, status, payload, errorMessage = null, message = null } = JSON.parse(text);
    if (type === 'READY') this.handleOnReady();
    else if (type === 'HEIGHT') this.setState({ webViewHeight: Number(height) || FIRST_HEIGHT });
    else if (type === 'TOKEN_ERROR') this.end(null);
    else if (type === 'AUTHORIZATION_FAILED') this.end(message);
    else if (type === 'RESULT')
      this.tell?.(
        status === 'success' && payload ? { name: 'taken', card: payload } : { name: 'wrong', message: errorMessage },
      );
  };

  private handleOnLoaded = () => {
    opsLog(LogAction.PAYMENT, 'PaymentWebView finished loading');
    this.setState({ webViewReady: true });
  };

  private handleOnFailed = (reason: string) => opsLog(LogAction.PAYMENT, 'PaymentWebView error:', withoutToken(reason));

  override render() {
    const { webViewUrl, webViewReady, webViewHeight } = this.state;
    return (
      <View style={[{ height: webViewHeight, overflow: 'hidden' }, this.props.style]}>
        {!!webViewUrl && (
          <View style={{ flex: 1, opacity: webViewReady ? 1 : 0 }}>
            <CollectPage
              ref={this.webViewRef}
              url={webViewUrl}
              title={texts.payment_card_details}
              onMessage={this.handleOnMessage}
              onLoaded={this.handleOnLoaded}
              onFailed={this.handleOnFailed}
            />
          </View>
        )}
      </View>
    );
  }
}

export default withAppearance(PaymentWebViewComponent);
