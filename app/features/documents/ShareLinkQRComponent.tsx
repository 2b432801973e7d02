/*
 * Hands out a link as a QR code, as text to copy, through the browser or through the sharing of
 * the device. Opening the sheet puts the link into state; for a PDF or spreadsheet it first asks
 * the server for an address that fits other people, and a spinner stands in for the code
 * meanwhile. The buttons then work on that state: copying, sharing and the code use `link`, the
 * browser uses `url`. Each of them runs through `attempt`, which reports failures and confirms
 * success where there is a text for it.
 */
import React from 'react';
import { ActivityIndicator, Linking, ScrollView, Text, View } from 'react-native';
import QRCode from 'react-native-qrcode-svg';
import { AssistanceApi } from '@/api/assistance';
import { ConnectionManager } from '@/api/ConnectionManager';
import type { WebViewType } from '@/features/signIn/WebView/WebView';
import { error } from '@/foundation/logs/errors';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { share } from '@/foundation/texts/share';
import { newUuid } from '@/foundation/uuid';
import { handover } from '@/platform/handover';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { isLiteFocus } from '@/ui/base/LitePalette';
import { theme } from '@/ui/base/theme';
import OrderActionButtonComponent from '@/ui/controls/OrderActionButtonComponent';
import ToastComponent from '@/ui/dialogs/ToastComponent';
import { SheetComponent } from '@/ui/sheets/SheetComponent';

const texts = textsOf(share);

/** A document that belongs to what is shared, made when somebody asks for it. */
interface ShareDocument {
  title: string;
  icon: string;
  onPress: () => void;
  /**
   * Also serves as the key of the button, so it must be unique among the documents of one link.
   * The prefix of the sheet is added when the button is drawn.
   */
  testID: string;
}

export interface SharedLink {
  link: string;
  title: string;
  /** A file first gets an address that others may open. */
  type?: WebViewType;
  documents?: ShareDocument[];
  onClose?: () => void;
}

interface State {
  /** What is handed out. */
  link: string;
  /** Where the person herself looks at it. */
  url: string;
  /**
   * True only while the address of a file is being looked up. The buttons that use the link are
   * hidden for that time, so nobody hands out the address that is about to be replaced.
   */
  loading: boolean;
}

/**
 * The box of the code has the same 274 points as the code itself, so the layout stays put when the
 * code takes the place of the spinner. Change both together.
 */
const styles = (colors: Palette) => ({
  container: {
    ...theme(colors).tablet_center,
    alignItems: 'center',
    gap: 16,
    paddingHorizontal: 24,
    paddingBottom: 48,
  },
  title: { fontFamily: FontFamily.special_bold, fontSize: 20, textAlign: 'center', color: colors.primaryText },
  code: { width: 274, height: 274, alignItems: 'center', justifyContent: 'center', backgroundColor: '#ffffff' },
  link: { fontFamily: FontFamily.regular, fontSize: 14, textAlign: 'center', color: colors.secondaryText },
  buttons: { width: '100%', flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  button: { flexGrow: 1, flexBasis: '45%' },
});

/** Hands a link to a customer: to scan, to copy, or through another application. */
class ShareLinkQRComponent extends SheetComponent<{ testIDPrefix?: string }, SharedLink, State> {
  override state: State = { link: '', url: '', loading: false };
  /**
   * Set by the QR code when it is drawn, and needed to get its picture for saving. Null before
   * that.
   */
  private code: { toDataURL(receive: (content: string) => void): void } | null = null;
  private toast = React.createRef<ToastComponent>();

  protected override opened({ link, type }: SharedLink) {
    const isFile = type === 'pdf' || type === 'xls';
    // Both addresses start as the given link. `resolve` relies on this: it recognises its own
    // request by `url`.
    this.setState({ link, url: link, loading: isFile });
    if (isFile) this.resolve(link);
  }

  protected override dismissed({ onClose }: SharedLink) {
    onClose?.();
  }

  /** A file may have another address for other people than for the team. */
  private async resolve(link: string) {
    try {
      const found = await ConnectionManager.getInstance(AssistanceApi).resolveResourceUrl(link);
      // The sheet may have been opened for another link while the server was answering. `url` then
      // no longer equals the link that was asked for, and the late answer is dropped. Otherwise
      // the fields of the answer replace those in state.
      if (this.state.url === link) this.setState({ ...found, loading: false });
    } catch (failure) {
      error('resolveResourceUrl', failure);
      // After a failure both addresses stay as they were given, and only the spinner goes: the
      // code then shows the original link.
      if (this.state.url === link) this.setState({ loading: false });
    }
  }

  private testID(role: string) {
    return `${this.props.testIDPrefix ?? 'share-link'}-${role}`;
  }

  /** Says what has worked; what has not is reported, and the link stands there to be copied by hand. */
  private async attempt(step: string, run: () => Promise<unknown>, done?: string) {
    // The failure ends here, so the press handlers can be called without catching anything.
    // Without `done`, success is silent, as for opening and sharing.
    try {
      await run();
      if (done) this.toast.current?.present(done, 'positive');
    } catch (failure) {
      error(`ShareLinkQRComponent/${step}`, failure);
    }
  }

  handleOnPressSaveToGallery = () =>
    this.attempt(
      'saveToGallery',
      async () => {
        const { code } = this;
        if (!code) return;
        // `toDataURL` gives its content to a callback. The promise makes it possible to wait for
        // it, so that the picture is complete before it is saved.
        const content = await new Promise<string>(resolve => code.toDataURL(resolve));
        // A new id in each name keeps a second saved code from having the name of the first.
        await handover.savePicture(`tandrel-qr-${newUuid()}.png`, content);
      },
      texts.share_qr_save_saved,
    );
  handleOnPressCopyLink = () => this.attempt('copyLink', () => handover.copy(this.state.link), texts.share_copied);
  handleOnPressOpenInBrowser = () => this.attempt('open', () => Linking.openURL(this.state.url));
  /**
   * Takes the title first and returns the handler, because the title belongs to the opened link
   * and is not kept in state.
   */
  handleOnPressShare = (title: string) => () =>
    this.attempt('share', () => handover.share({ title, url: this.state.link }));

  protected override look({ title }: SharedLink) {
    return { snapPoints: ['90%' as const], label: title, testID: this.testID('sheet') };
  }

  renderButton = ({ title, icon, onPress, testID }: ShareDocument) => (
    <OrderActionButtonComponent
      key={testID}
      title={title}
      icon={icon}
      onPress={onPress}
      lite={isLiteFocus()}
      style={this.styles.button}
      testID={this.testID(testID)}
    />
  );

  protected override content({ title, documents = [] }: SharedLink) {
    const { link, loading } = this.state;
    // Sharing is offered only where the platform can do it; the other three ways are there on
    // every device. The documents stand in a row of their own, which does not wait for the
    // address.
    const ways = [
      { title: texts.share_copy_link, icon: 'content-copy', onPress: this.handleOnPressCopyLink, testID: 'copy' },
      {
        title: texts.share_open_in_browser,
        icon: 'open-in-new',
        onPress: this.handleOnPressOpenInBrowser,
        testID: 'open',
      },
      { title: texts.share_qr_save, icon: 'qrcode', onPress: this.handleOnPressSaveToGallery, testID: 'save' },
      ...(handover.canShare()
        ? [
            {
              title: texts.share_share,
              icon: 'share-variant',
              onPress: this.handleOnPressShare(title),
              testID: 'share',
            },
          ]
        : []),
    ];
    return (
      <>
        <ScrollView contentContainerStyle={this.styles.container}>
          <Text style={this.styles.title} accessibilityRole="header">
            {title}
          </Text>
          <View style={this.styles.code} role="img" aria-label={link}>
            {loading || !link ? (
              <ActivityIndicator color={this.colors.primaryAccent} />
            ) : (
              <QRCode value={link} size={274} quietZone={12} getRef={code => (this.code = code)} />
            )}
          </View>
          <Text style={this.styles.link} selectable numberOfLines={3} testID={this.testID('link')}>
            {link}
          </Text>
          {!loading && <View style={this.styles.buttons}>{ways.map(this.renderButton)}</View>}
          {documents.length > 0 && <View style={this.styles.buttons}>{documents.map(this.renderButton)}</View>}
        </ScrollView>
        <ToastComponent ref={this.toast} />
      </>
    );
  }
}

export default withAppearance(ShareLinkQRComponent, styles);
