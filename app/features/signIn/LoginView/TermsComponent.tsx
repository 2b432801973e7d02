/*
 * Shows the sentence about terms and privacy with both names as links that open in the web view
 * screen. The site address comes from the constants, and without it the component renders nothing,
 * since neither link could be built.
 */
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { legal } from '@/foundation/texts/legal';
import { login } from '@/foundation/texts/login';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { LinkedText, type TextLink } from '@/ui/parts/LinkedText';
import styles from './LoginView.styles';

const texts = textsOf(legal, login);

/** What a new account agrees to; nothing in a build without the site that holds it. */
class TermsComponent extends BaseComponent<{ navigation: Navigation }> {
  /**
   * Gets the whole link back from the text, so the title pressed also goes along to the web view.
   * As an arrow field it keeps its this when handed over as a callback.
   */
  handleOnPressLink = ({ title, url }: TextLink) => navigate(this.props.navigation, Screens.WEBVIEW, { title, url });

  override render() {
    const { TANDREL_SITE: site } = DeveloperConstants;
    // Stands before the addresses are filled in, so that none is ever made with a missing site.
    if (!site) return null;
    // The same two strings fill the sentence and name the links, so a link's title is found word
    // for word in the text. Changing one without the other would part them.
    const { legal_tos_title: terms, legal_privacy_title: privacy } = texts;
    return (
      <LinkedText
        text={fillText(texts.login_terms, { terms, privacy })}
        links={[
          { title: terms, url: fillText(texts.legal_tos_url, { site }) },
          { title: privacy, url: fillText(texts.legal_privacy_url, { site }) },
        ]}
        onPressLink={this.handleOnPressLink}
        style={this.styles.terms_text}
      />
    );
  }
}

export default withAppearance(TermsComponent, styles);
