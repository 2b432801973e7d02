/*
 * Lets a stored card be made the default or deleted. A parent calls present() through a ref; the
 * chosen action runs at once or, for deletion, after a confirmation in a dialog. Both go through
 * change(), which turns a failure into a toast, while success shows nothing here.
 */
import React from 'react';
import { error } from '@/foundation/logs/errors';
import { textsOf } from '@/foundation/texts/Localization';
import { savedCards } from '@/foundation/texts/payments/savedCards';
import type { PaymentMethod } from '@/models/payments/PaymentMethod';
import ActionSheet from '@/ui/archetypes/ActionSheet';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import DialogComponent from '@/ui/dialogs/DialogComponent';
import ToastComponent from '@/ui/dialogs/ToastComponent';
import { describeCard } from '../payments/describeCard';
import { deleteCard, makeDefault } from './keepCard';

const texts = textsOf(savedCards);

/**
 * The customer's id matters for deletion alone; making a card the default does not use it.
 */
interface CardMenuProps {
  /** Whose cards they are, where they are not one's own. */
  customerId?: number;
  testID: string;
}

/** What can be done with a stored card. Lists hear of it by its event. */
class CardMenu extends BaseComponent<CardMenuProps> {
  private sheet = React.createRef<InstanceType<typeof ActionSheet>>();
  private dialog = React.createRef<InstanceType<typeof DialogComponent>>();
  private toast = React.createRef<ToastComponent>();

  /**
   * The card travels in the closures of the actions and is not kept in the component, so a later
   * call cannot swap the card under a dialog that is already open.
   */
  present = (card: PaymentMethod) => {
    const first = {
      title: texts.payment_method_make_default,
      icon: 'star-outline',
      onPress: () => this.change(() => makeDefault(card)),
    };
    const remove = {
      title: texts.word_delete,
      icon: 'trash-can-outline',
      destructive: true,
      onPress: () => this.askToDelete(card),
    };
    // A card that is the default already is offered deletion only.
    this.sheet.current?.present({ title: describeCard(card), actions: card.default ? [remove] : [first, remove] });
  };

  private askToDelete = (card: PaymentMethod) =>
    this.dialog.current?.present({
      title: texts.payment_method_delete_question,
      buttonPositiveTitle: texts.word_delete,
      buttonPositiveStyle: this.theme.background_destructive,
      buttonNegativeTitle: texts.word_cancel,
      // Nothing is deleted before this button is pressed; choosing delete in the sheet merely
      // opens the dialog.
      buttonPositiveOnPress: () => this.change(() => deleteCard(card, this.props.customerId)),
    });

  /**
   * Takes a function rather than a promise, so that whatever the change throws, even before its
   * first await, is caught here.
   */
  private async change(run: () => Promise<void>) {
    try {
      await run();
    } catch (failure) {
      error('CardMenu/change', failure);
      this.toast.current?.present(texts.connection_generic_error, 'negative');
    }
  }

  override render() {
    return (
      <>
        <ActionSheet ref={this.sheet} testID={this.props.testID} />
        <DialogComponent ref={this.dialog} />
        <ToastComponent ref={this.toast} />
      </>
    );
  }
}

export default withAppearance(CardMenu);
