/*
 * Lets a house set the colours and pictures of its cards, with a preview drawn from the unsaved
 * draft. Two ways of saving run side by side. The colours wait in the draft until the form is
 * saved, while a picture goes to the cloud at once and only its resulting addresses are put into
 * the draft. Both ways end in the same event. An appearance belongs to a business, so without one
 * nothing is requested and a dialog leads back.
 */
import { Text, View } from 'react-native';
import { BalancesApi } from '@/api/balances';
import { ConnectionManager } from '@/api/ConnectionManager';
import type { Upload } from '@/api/core/forms';
import { EventManager } from '@/foundation/EventManager';
import type { Palette } from '@/foundation/palette';
import { type Owner, session } from '@/foundation/session';
import { giftCards } from '@/foundation/texts/giftCards';
import { textsOf } from '@/foundation/texts/Localization';
import { Balance } from '@/models/loyalty/Balance';
import { PlatformCard, PlatformCardStatus } from '@/models/loyalty/PlatformCard';
import { PlatformCardAppearance } from '@/models/loyalty/PlatformCardAppearance';
import type { Currency } from '@/models/places/Currency';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ColorPickerComponent from '@/ui/controls/ColorPickerComponent';
import Section from '@/ui/parts/Section';
import CardPictureField from './CardPictureField';
import { lookOf } from './cardLook';
import GiftCardFace from './GiftCardFace';

const texts = textsOf(giftCards);

/** Stands for any card of the house. */
const SAMPLE = new PlatformCard().copyWith({ cardNumber: '0000000000000000', status: PlatformCardStatus.ACTIVE });

const styles = (colors: Palette) => ({
  text: { padding: 24, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
});

/**
 * The one table for what sets the two pictures apart. "url" names the field of the draft that
 * holds the address, and "size" is passed to the field as width and height. The titles are
 * functions, so the text is looked up when it is drawn and not when the module loads.
 */
const PICTURES = {
  logo: { title: () => texts.gift_cards_look_logo, url: 'logoUrl', size: [480, 150] },
  strip: { title: () => texts.gift_cards_look_strip, url: 'stripUrl', size: [1125, 432] },
} as const;
type Picture = keyof typeof PICTURES;

/** The colours and pictures with which a house gives out its cards. Pictures are kept as soon as they are chosen. */
class PlatformCardAppearanceView extends RecordForm<PlatformCardAppearance, ScreenProps, { sending: Picture | null }> {
  /**
   * Which picture is on its way, or null for none. The name is kept, and not a mere flag, so that
   * the right field shows the progress.
   */
  protected override extra() {
    return { sending: null };
  }

  about() {
    return {
      name: 'PlatformCardAppearanceView',
      title: texts.gift_cards_look,
      testID: 'platform-card-appearance',
    };
  }

  override componentDidMount() {
    super.componentDidMount();
    // A missing business ends in the dialog, whose button goes back. The form behind it holds a
    // blank appearance, as fetch() returns one without asking the cloud.
    if (session().getOwner()?.businessId) return;
    this.dialogComponent.current?.present({
      title: texts.gift_cards_look_business_only,
      buttonPositiveOnPress: () => this.props.navigation.goBack(),
    });
  }

  begin() {
    return new PlatformCardAppearance();
  }

  /** Missing colours are filled in as they are drawn. */
  protected override async fetch({ businessId }: Owner) {
    if (!businessId) return this.begin();
    const appearance = await ConnectionManager.getInstance(BalancesApi).retrievePlatformCardAppearance(businessId);
    // lookOf() also feeds the preview, so the colour fields start with the very colours that the
    // card shows, even where none was stored.
    const { background, title, content } = lookOf(appearance);
    return appearance.copyWith({ backgroundColor: background, titleColor: title, contentColor: content });
  }

  protected override canSave() {
    return ApplicationManager.getInstance().hasProfessionalPermission();
  }

  /**
   * Sends the three colours and leaves the pictures out, because those are already stored by their
   * own requests.
   */
  save({ businessId }: Owner, { backgroundColor, titleColor, contentColor }: PlatformCardAppearance) {
    const colors = { backgroundColor, titleColor, contentColor };
    return ConnectionManager.getInstance(BalancesApi).updatePlatformCardAppearance(businessId, colors);
  }

  protected override announce() {
    EventManager.getInstance().dispatchEvent('GIFT_CARDS_CHANGED');
  }

  // Pictures -----------------------------------------------------------------------------------------------------------

  /** The colours that are being chosen stay as they are. */
  private async changePicture(
    picture: Picture,
    send: (client: BalancesApi, businessId: number) => Promise<PlatformCardAppearance>,
  ) {
    // One picture at a time: while the logo is being sent, a change to the strip is turned away
    // too, and nothing is queued.
    const businessId = session().getOwner()?.businessId;
    if (!businessId || this.state.sending) return;
    this.setState({ sending: picture });
    await this.act(
      `PlatformCardAppearanceView/${picture}`,
      () => send(ConnectionManager.getInstance(BalancesApi), businessId),
      ({ logoUrl, stripUrl }) => {
        // The answer is a whole appearance, with colours as the cloud knows them. Taking over just
        // the two addresses means that a background picked a moment ago, but not yet saved,
        // survives the upload of a logo.
        this.change({ logoUrl, stripUrl });
        // A picture is stored without a press on save, so the event has to be sent from here as
        // well.
        this.announce();
      },
    );
    // Opens the way for the next picture. Until this runs, changePicture() returns at its first
    // check.
    this.setState({ sending: null });
  }

  private upload = (picture: Picture, file: Upload) =>
    this.changePicture(picture, (client, businessId) =>
      picture === 'logo'
        ? client.uploadPlatformCardAppearanceLogo(businessId, file)
        : client.uploadPlatformCardAppearanceStrip(businessId, file),
    );

  /**
   * Removing takes the same path as uploading, so it has the same guard and progress, and its
   * answer brings the addresses that are left.
   */
  private removePicture = (picture: Picture) =>
    this.changePicture(picture, (client, businessId) =>
      picture === 'logo'
        ? client.deletePlatformCardAppearanceLogo(businessId)
        : client.deletePlatformCardAppearanceStrip(businessId),
    );

  /**
   * Reads the address from the draft, so a new picture shows as soon as changePicture() has put it
   * there. Progress is shown for the picture being sent and not for the other. Whoever may not
   * save cannot change pictures either.
   */
  private renderPicture(picture: Picture) {
    const { title, url, size } = PICTURES[picture];
    return (
      <CardPictureField
        title={title()}
        url={this.state.draft[url]}
        size={size}
        isWhole={picture === 'logo'}
        loading={this.state.sending === picture}
        disabled={!this.canSave()}
        onChange={file => this.upload(picture, file)}
        onRemove={() => this.removePicture(picture)}
        testID={`platform-card-appearance-${picture}`}
      />
    );
  }

  /**
   * The name is limited to the three colour fields and binds the picker to the draft, from which
   * the preview is drawn, so a new colour shows on the card before it is saved.
   */
  private renderColor(name: 'backgroundColor' | 'titleColor' | 'contentColor', title: string) {
    return (
      <Section title={title} fields>
        <ColorPickerComponent
          {...this.bindValue(name)}
          placeholder={texts.gift_cards_look_code}
          problem={texts.gift_cards_look_wrong}
        />
      </Section>
    );
  }

  /**
   * The preview is the real card face with a sample balance of 50. The sample card has sixteen
   * digits and is active, so it shows a full number and is not dimmed.
   */
  fields() {
    const currency = session().getCurrency() as Currency | null;
    return (
      <>
        <View style={{ padding: 24, paddingBottom: 8 }}>
          <GiftCardFace
            balance={new Balance().copyWith({ amount: 50, currency })}
            card={SAMPLE}
            look={lookOf(this.state.draft)}
          />
        </View>
        <Section title={texts.gift_cards_look_pictures}>
          {this.renderPicture('logo')}
          {this.renderPicture('strip')}
        </Section>
        {this.renderColor('backgroundColor', texts.gift_cards_look_background)}
        {this.renderColor('titleColor', texts.gift_cards_look_title)}
        {this.renderColor('contentColor', texts.gift_cards_look_content)}
        <Text style={this.styles.text}>{texts.gift_cards_look_wallet}</Text>
      </>
    );
  }
}

export default withAppearance(PlatformCardAppearanceView, styles);
