/*
 * A screen that takes a new card through an embedded page and stores the token which that page
 * returns. The stage rules what is seen: the form is shown while the page opens and once it is
 * ready, and a notice with a retry button replaces it when the page has ended. Saving submits the
 * page through a ref, hands the token to keepCard together with the customer and the default
 * switch, and leaves the screen only when a card has come back.
 */
import React from 'react';
import { ScrollView, Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { savedCards } from '@/foundation/texts/payments/savedCards';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import { Icon } from '@/ui/parts/Icon';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import Section from '@/ui/parts/Section';
import type { CollectFields } from './checkoutCard';
import { keepCard } from './keepCard';
import PaymentWebViewComponent from './PaymentWebViewComponent/PaymentWebViewComponent';

const texts = textsOf(savedCards);

/**
 * What the caller of the screen passes on. Apart from the fields for collecting, the values are
 * optional, and the screen also copes with having no params at all.
 */
interface Params extends CollectFields {
  sourceUserId?: number | null;
  sourceBusinessId?: number | null;
  /** Whose card it is, where it is not one's own. */
  customerId?: number | null;
  formType?: string;
}

interface State {
  /**
   * Kept by the screen and not by the page, so the choice survives a retry.
   */
  isDefault: boolean;
  /** The page cannot be sent before that. */
  stage: 'opens' | 'ready' | 'missing';
  /** Another page each time that somebody tries again. */
  attempt: number;
}

const styles = (colors: Palette) => ({
  page: { paddingHorizontal: 20, paddingVertical: 20 },
  note: { flexDirection: 'row', gap: 12, paddingHorizontal: 24, paddingVertical: 16 },
  note_text: { flex: 1, fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
});

/** Takes a card that is kept to pay with later. */
class CreditCardDetailView extends ScreenComponent<ScreenProps<Params>, State> {
  /**
   * Starts in "opens", which keeps the save button disabled until the page calls onReady.
   */
  override state: State = { isDefault: false, stage: 'opens', attempt: 0 };
  private page = React.createRef<InstanceType<typeof PaymentWebViewComponent>>();

  /**
   * The work gives null when there is no card to keep, and the last callback then stays on the
   * screen. Only a card returned by keepCard leads back.
   */
  private handleOnPressSave = () =>
    this.act(
      'CreditCardDetailView/handleOnPressSave',
      async () => {
        // The ref is filled, since saving is enabled only in the stage "ready", in which the form
        // is mounted.
        const collected = await this.page.current!.submit();
        // Moves to the notice, from which the customer can open a new page.
        if (collected.name === 'ended') this.setState({ stage: 'missing' });
        // The stage remains "ready" after the dialog, so the same page can be submitted again.
        if (collected.name === 'silent')
          this.dialogComponent.current?.present({ title: texts.payment_card_page_silent });
        // What is wrong stands beside its field.
        if (collected.name !== 'taken') return null;
        // A null customer stands for one's own card. The default switch is read after the page has
        // answered, so a change made during the wait still counts.
        return keepCard(collected.card.token, this.props.route.params?.customerId ?? null, this.state.isDefault);
      },
      card => card && this.props.navigation.goBack(),
    );

  /**
   * Going back to "opens" shows the form again with saving disabled. Raising attempt, say from 0
   * to 1, changes the key of the page, so React mounts a new one instead of reusing the one that
   * ended.
   */
  private handleOnPressRetry = () => this.setState(({ attempt }) => ({ stage: 'opens', attempt: attempt + 1 }));

  private renderForm() {
    // The remaining params are spread before isDefault and the callbacks, so they cannot override
    // those.
    const { sourceUserId, ...request } = this.props.route.params ?? {};
    const { isDefault, attempt } = this.state;
    return (
      <ScrollView contentContainerStyle={this.theme.tablet_center} keyboardShouldPersistTaps="handled">
        <Section title={texts.payment_card_details}>
          <View style={this.styles.page}>
            <PaymentWebViewComponent
              key={attempt}
              ref={this.page}
              {...request}
              isDefault={isDefault}
              onReady={() => this.setState({ stage: 'ready' })}
              onEnded={() => this.setState({ stage: 'missing' })}
            />
          </View>
          <SwitchRowComponent
            title={texts.payment_method_make_default}
            active={isDefault}
            onChange={active => this.setState({ isDefault: active })}
            testID="credit-card-detail-default"
          />
        </Section>
        <View style={this.styles.note}>
          <Icon name="lock-outline" size={20} color={this.colors.iconSecondary} />
          <Text style={this.styles.note_text}>{texts.payment_card_kept}</Text>
        </View>
      </ScrollView>
    );
  }

  override render() {
    const { stage } = this.state;
    // The notice takes the place of the form and the action bar together, so nothing can be saved
    // while there is no page to submit.
    return this.frame(
      { title: texts.payment_card_new, back: true, backTestID: 'credit-card-detail-back' },
      stage === 'missing' ? (
        <InfoCardComponent
          icon="credit-card-off-outline"
          title={texts.payment_card_page_missing}
          subtitle={texts.connection_error_subtitle}
          buttonTitle={texts.word_retry}
          onPress={this.handleOnPressRetry}
          testID="credit-card-detail-missing"
        />
      ) : (
        <>
          <View style={this.theme.flex_1}>{this.renderForm()}</View>
          <ActionBar
            main={{
              title: texts.payment_card_save,
              disabled: stage !== 'ready',
              onPress: this.handleOnPressSave,
              testID: 'credit-card-detail-save',
            }}
          />
        </>
      ),
    );
  }
}

export default withAppearance(CreditCardDetailView, styles);
