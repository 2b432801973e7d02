import { View } from 'react-native';
import { BalancesApi } from '@/api/balances';
import { ConnectionManager } from '@/api/ConnectionManager';
import { EventManager } from '@/foundation/EventManager';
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
import ColorPickerComponent from '@/ui/controls/ColorPickerComponent';
import Section from '@/ui/parts/Section';
import { lookOf } from './cardLook';
import GiftCardFace from './GiftCardFace';

const texts = textsOf(giftCards);

/** Stands for any card of the house. */
const SAMPLE = new PlatformCard().copyWith({ cardNumber: '0000000000000000', status: PlatformCardStatus.ACTIVE });

/** The colours in which a house gives out its cards. */
class PlatformCardAppearanceView extends RecordForm<PlatformCardAppearance> {
  about() {
    return {
      name: 'PlatformCardAppearanceView',
      title: texts.gift_cards_look,
      testID: 'platform-card-appearance',
    };
  }

  override componentDidMount() {
    super.componentDidMount();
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
    const { background, title, content } = lookOf(appearance);
    return appearance.copyWith({ backgroundColor: background, titleColor: title, contentColor: content });
  }

  protected override canSave() {
    return ApplicationManager.getInstance().hasProfessionalPermission();
  }

  save({ businessId }: Owner, { backgroundColor, titleColor, contentColor }: PlatformCardAppearance) {
    const colors = { backgroundColor, titleColor, contentColor };
    return ConnectionManager.getInstance(BalancesApi).updatePlatformCardAppearance(businessId, colors);
  }

  protected override announce() {
    EventManager.getInstance().dispatchEvent('GIFT_CARDS_CHANGED');
  }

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
        {this.renderColor('backgroundColor', texts.gift_cards_look_background)}
        {this.renderColor('titleColor', texts.gift_cards_look_title)}
        {this.renderColor('contentColor', texts.gift_cards_look_content)}
      </>
    );
  }
}

export default withAppearance(PlatformCardAppearanceView);
