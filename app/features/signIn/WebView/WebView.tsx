/*
 * Frames a single web page with a title, a back button, a loading spinner and a button to share or
 * open the address. Everything comes from the route parameters, and the address must pass isPage
 * before the page, the spinner or the button is shown; otherwise a card says that the link was
 * refused. The page reports the end of loading, which clears the state that the header reads.
 */
import { ActivityIndicator, Linking, View } from 'react-native';
import { error } from '@/foundation/logs/errors';
import { textsOf } from '@/foundation/texts/Localization';
import { web } from '@/foundation/texts/web';
import { handover } from '@/platform/handover';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import { WebPage } from './WebPage';

const texts = textsOf(web);

/** What a shared link leads to. */
export const WebViewType = { WEB: 'web', PDF: 'pdf', XLS: 'xls' } as const;
/**
 * Shares its name with the constant above and is the union of its values: 'web', 'pdf' or 'xls'.
 */
export type WebViewType = (typeof WebViewType)[keyof typeof WebViewType];

interface Params {
  title: string;
  url: string;
  backgroundColor?: string;
  hideShare?: boolean;
  incognito?: boolean;
  onNavigationStateChange?: (url: string) => void;
}

/** Links come from outside too: nothing but a page of the web is opened, above all no script. */
const isPage = (url?: string) => /^https?:\/\//i.test(url ?? '');

/** One page of the web inside the application. */
class WebView extends ScreenComponent<ScreenProps<Params>, { loading: boolean }> {
  /**
   * Goes from true to false once and is never set back, so moving on inside the page brings no new
   * spinner.
   */
  override state = { loading: true };

  /** A browser has its own ways to share an open page. */
  handleOnPressShare = () => {
    const { url = '', title } = this.props.route.params ?? {};
    // With tabs the address is opened, without them it is shared, under the address itself if
    // there is no title. Both give a promise, so one handler below catches either failure and logs
    // it.
    const shared = handover.hasTabs ? Linking.openURL(url) : handover.share({ title: title ?? url, url });
    shared.catch((failure: unknown) => error('WebView/handleOnPressShare', failure));
  };

  renderRight = () => {
    const { url, hideShare } = this.props.route.params ?? {};
    // A refused address never loads, so loading stays true for it. The isPage test beside it keeps
    // the spinner from turning forever.
    const { loading } = this.state;
    return (
      <View style={this.theme.row_center}>
        {loading && isPage(url) && <ActivityIndicator color={this.colors.primaryAccent} />}
        {!hideShare && isPage(url) && (
          <Touchable
            style={[this.theme.menu_header_button, { marginRight: -8 }]}
            accessibilityLabel={handover.hasTabs ? texts.web_open : texts.web_share}
            onPress={this.handleOnPressShare}
            testID="web-view-share"
          >
            <Icon name={handover.hasTabs ? 'open-in-new' : 'share-variant-outline'} color={this.colors.primaryText} />
          </Touchable>
        )}
      </View>
    );
  };

  override render() {
    const { title, url = '', ...page }: Partial<Params> = this.props.route.params ?? {};
    return this.frame(
      { back: true, title, rightButton: this.renderRight, testIDPrefix: 'web-view', backTestID: 'web-view-back' },
      isPage(url) ? (
        <WebPage
          url={url}
          backgroundColor={page.backgroundColor ?? this.colors.primaryBackground}
          incognito={page.incognito}
          onLoaded={() => this.setState({ loading: false })}
          onNavigate={page.onNavigationStateChange}
        />
      ) : (
        <InfoCardComponent icon="link-off" title={texts.web_refused} testID="web-view-refused" />
      ),
    );
  }
}

export default withAppearance(WebView);
