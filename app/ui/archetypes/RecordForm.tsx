import React, { type ReactNode } from 'react';
import { Keyboard, ScrollView } from 'react-native';
import { nameWrite } from '@/api/core/nameWrite';
import { EventAction, EventManager, type KeyedEvent } from '@/foundation/EventManager';
import { inShop, momentInShop } from '@/foundation/format/shopDays';
import { connectionErrorTitle, hasNoAnswer } from '@/foundation/logs/errorTitles';
import { type Owner, session } from '@/foundation/session';
import { deletion } from '@/foundation/texts/delete';
import { input } from '@/foundation/texts/input';
import { textsOf } from '@/foundation/texts/Localization';
import { page } from '@/foundation/texts/page';
import { newUuid } from '@/foundation/uuid';
import type { Model } from '@/models/Model';
import { stayHere } from '@/shell/navigation/navigate';
import { ScreenComponent, type ScreenProps } from '../base/ScreenComponent';
import ActionBar from '../controls/ActionBar';
import type { Field } from '../controls/Field';
import IconButton from '../controls/IconButton';
import type { DialogOptions } from '../dialogs/DialogComponent';
import type { HeaderProps } from '../headers/HeaderComponent';
import InfoCardComponent from '../parts/InfoCardComponent';
import KeyboardAvoidingViewWrapper from '../parts/KeyboardAvoidingViewWrapper';
import ActionSheet, { type Action } from './ActionSheet';
import { askBeforeLeaving } from './askBeforeLeaving';

const texts = textsOf(deletion, input, page);

/** The event tells that the record has changed. None for one that no other screen shows. */
export type FormAbout = {
  /** The class, for reports. */
  name: string;
  title: string;
  /** Before the role in each test identifier: `tax-detail` gives `tax-detail-save`. */
  testID: string;
  /** Names the act of the main button; "Save" unless given. */
  save?: string;
} & (KeyedEvent | { event?: undefined; key?: undefined });

type Saved = Model & { id: unknown };
/** The names of the fields that hold a value of this type, or none. */
type Holding<Item, Value> = {
  [Name in keyof Item]-?: [Value] extends [Item[Name]] ? ([Item[Name]] extends [Value | null] ? Name : never) : never;
}[keyof Item] &
  string;

/** The fields that have another value by now; null if none has. */
const typedSince = <Item extends object>(sent: Item, draft: Item): object | null => {
  const names = Object.keys(draft) as (keyof Item)[];
  const typed = names.filter(name => JSON.stringify(draft[name]) !== JSON.stringify(sent[name]));
  return typed.length ? Object.fromEntries(typed.map(name => [name, draft[name]])) : null;
};

/** One record, new or saved. What people type is a copy of it, until the server has taken it. */
export abstract class RecordForm<
  Item extends Saved,
  P extends ScreenProps = ScreenProps,
  Extra extends object = {},
> extends ScreenComponent<P, { draft: Item } & Extra> {
  /** As the server holds it. */
  protected record = this.begin();
  override state = { draft: this.record.copyWith(), ...this.extra() } as { draft: Item } & Extra;
  private menuSheet = React.createRef<InstanceType<typeof ActionSheet>>();
  private fieldsByName = new Map<string, Field>();
  private keepers = new Map<string, (field: Field | null) => void>();
  /** The names of the fields as they are read, from the last drawing. */
  private reading: string[] = [];
  /** From then on the way out asks nothing. */
  protected left = false;
  /**
   * Not to be created again while the screen that comes next is still being fetched. What is typed until then changes it:
   * `sent` is what it was made of.
   */
  private created: { saved: Item; sent: Item } | null = null;
  /** Names its creation, so that no second try makes another one, and what was sent when an answer was lost. */
  protected creationKey = newUuid();
  private lost: Item | null = null;

  abstract about(): FormAbout;
  /** The record that the screen was opened with, or a new one. */
  abstract begin(): Item;
  abstract fields(): ReactNode;
  /** Creates the record, which has no id yet, or updates it. */
  abstract save(owner: Owner, item: Item): Promise<Item>;
  /** For a record that is read first. Until then there is nothing to fill in, and a save would blank what is kept. */
  protected fetch?(owner: Owner): Promise<Item>;
  /** Whether there is one to read, where the same screen also begins new ones. */
  protected mustFetch() {
    return true;
  }
  private awaited: 'waits' | 'failed' | null = this.fetch && this.mustFetch() ? 'waits' : null;
  /** Where it exists, saved records can be deleted. */
  protected remove?(owner: Owner, item: Item): Promise<unknown>;
  /** Names the act where nothing is deleted, as when somebody leaves. */
  protected removeTitle(): string {
    return texts.word_delete;
  }
  /** Says what goes with it, where that is more than the record. */
  protected removeQuestion(): string | Promise<string> {
    return texts.delete_question;
  }
  /** What is wrong with the fields together, with the way to where that is put right if there is one. */
  protected problem(_draft: Item): string | DialogOptions | null {
    return null;
  }
  /** What follows from the save and can be seen nowhere in the form. People are asked whether they want it. */
  protected consequence?(owner: Owner, draft: Item): Promise<string | null>;
  /** Where it leads after a save or a delete. */
  protected leave(_item: Item, _action: EventAction) {
    this.props.navigation.goBack();
  }
  /** Whether the way back asks before it drops what was typed. */
  protected askBeforeLeaving() {
    return false;
  }
  protected canSave() {
    return true;
  }
  /** What its header has besides, such as another way out. */
  protected header(): HeaderProps {
    return {};
  }
  /** Where people enter many, a second button saves a new record and begins the next one. */
  protected another?(saved: Item): void;
  /** Puts something beside or above the fields that stays while they move. */
  protected around(fields: ReactNode, buttons: ReactNode): ReactNode {
    return (
      <>
        {fields}
        {buttons}
      </>
    );
  }
  /** State that the screen has besides. */
  protected extra() {
    return {} as Extra;
  }

  get isNew() {
    return this.record.id === null || this.record.id === undefined;
  }

  override componentDidMount() {
    if (this.awaited) this.loadData();
    if (this.askBeforeLeaving())
      askBeforeLeaving(this, () => !this.left && JSON.stringify(this.state.draft) !== JSON.stringify(this.record));
  }

  loadData = async () => {
    const owner = session().getOwner();
    if (!owner) return;
    const isLoaded = await this.load(
      `${this.about().name}/loadData`,
      () => this.fetch!(owner),
      record => {
        this.record = record;
        this.awaited = null;
        this.setState({ draft: record.copyWith() } as { draft: Item } & Extra);
      },
    );
    if (isLoaded) return;
    this.awaited = 'failed';
    this.forceUpdate();
  };

  // Fields ---------------------------------------------------------------------------------------------------------------

  /** Whoever may not save it reads it. */
  protected change(changes: Partial<Item>) {
    if (!this.canSave()) return;
    if (this.created) stayHere();
    this.setState(({ draft }) => ({ draft: draft.copyWith(changes as object) }) as { draft: Item } & Extra);
  }

  /** Keeps the place of a field among the others: Enter leads to the next one, and the first wrong one gets the focus. */
  protected register(name: string) {
    this.reading.push(name);
    let ref = this.keepers.get(name);
    if (!ref) {
      ref = field => {
        if (field) this.fieldsByName.set(name, field);
        else this.fieldsByName.delete(name);
      };
      this.keepers.set(name, ref);
    }
    return {
      ref,
      ...(!this.canSave() && { editable: false }),
      onSubmitEditing: () => this.enter(name),
      submitBehavior: 'submit' as const,
      testID: `${this.about().testID}-${name}`,
    };
  }

  private get shownFields() {
    return this.reading.flatMap(name => this.fieldsByName.get(name) ?? []);
  }

  /** Whoever takes fields away asks first: a wrong number marks itself and would be lost with its field. */
  protected hasMistyped() {
    const mistyped = this.shownFields.filter(field => field.isMistyped?.());
    for (const field of mistyped) field.isValid();
    mistyped[0]?.focus();
    return mistyped.length > 0;
  }

  /** After the last field it only ends the typing: a scanner sends Enter too, and must not save anything. */
  private enter(name: string) {
    const fields = this.shownFields;
    const next = fields[fields.indexOf(this.fieldsByName.get(name)!) + 1];
    if (next) next.focus();
    else Keyboard.dismiss();
  }

  /** For a text field. */
  protected bind(name: Holding<Item, string>) {
    return {
      ...this.register(name),
      value: (this.state.draft[name] as string | null) ?? '',
      onChangeText: (text: string) => this.change({ [name]: text } as Partial<Item>),
    };
  }

  /** For a field that holds a number or a date. */
  protected bindValue<Name extends keyof Item & string>(name: Name) {
    return { ...this.bindChoice(name), ...this.register(name) };
  }

  /** For a day that is kept as the moment at which it begins in the shop. */
  protected bindDay(name: Holding<Item, Date>) {
    return {
      ...this.bindValue(name),
      value: inShop(this.state.draft[name] as Date | null),
      onChange: (day: Date | null) => this.change({ [name]: day && momentInShop(day) } as Partial<Item>),
    };
  }

  /** For a choice among a few, which is never wrong. */
  protected bindChoice<Name extends keyof Item & string>(name: Name) {
    return {
      value: this.state.draft[name],
      onChange: (value: Item[Name]) => this.change({ [name]: value } as unknown as Partial<Item>),
      testID: `${this.about().testID}-${name}`,
    };
  }

  /** For a switch. */
  protected bindSwitch(name: Holding<Item, boolean>) {
    return {
      active: this.state.draft[name] === true,
      // Without it a switch cannot be pressed.
      onChange: this.canSave() ? (active: boolean) => this.change({ [name]: active } as Partial<Item>) : undefined,
      testID: `${this.about().testID}-${name}`,
    };
  }

  // What people do -------------------------------------------------------------------------------------------------------

  /** Asks every field, so that each marks itself. */
  protected isValidated() {
    const wrong = this.shownFields.filter(field => !field.isValid());
    const problem = wrong.length ? texts.input_generic_error : this.problem(this.state.draft);
    if (!problem) return true;
    // First of all, since it comes back here as the dialog closes, and never under a hand that types elsewhere by then.
    if (wrong[0] && !wrong[0].opens) wrong[0].focus();
    this.dialogComponent.current?.present(typeof problem === 'string' ? { title: problem } : problem);
    return false;
  }

  handleOnPressContinue = () => this.submit((saved, action) => this.leave(saved, action));
  handleOnPressAnother = () => this.submit(saved => this.another?.(saved));

  private submit(goOn: (saved: Item, action: EventAction) => void) {
    const owner = session().getOwner();
    if (!owner || !this.canSave() || !this.isValidated()) return;
    if (this.created) return this.submitAgain(this.created, owner, goOn);
    // What is typed from now on would be neither saved nor kept.
    Keyboard.dismiss();
    if (!this.consequence) return this.commit(owner, goOn);
    this.act(
      `${this.about().name}/consequence`,
      () => this.consequence!(owner, this.state.draft),
      title => {
        if (!title) return this.commit(owner, goOn);
        this.dialogComponent.current?.present({
          title,
          buttonPositiveTitle: this.about().save ?? texts.word_save,
          buttonNegativeTitle: texts.word_cancel,
          buttonPositiveOnPress: () => this.commit(owner, goOn),
        });
      },
    );
  }

  private submitAgain(
    { saved, sent }: { saved: Item; sent: Item },
    owner: Owner,
    goOn: (saved: Item, action: EventAction) => void,
  ) {
    const changes = typedSince(sent, this.state.draft);
    if (this.isNew || !changes) return goOn(saved, EventAction.CREATE);
    this.setState({ draft: saved.copyWith(changes as object) } as { draft: Item } & Extra, () =>
      this.commit(owner, goOn),
    );
  }

  /** An earlier try may have counted after all: then it is changed to what has been typed since. */
  private async createOnce(owner: Owner, draft: Item) {
    try {
      const saved = await nameWrite(this.creationKey, () => this.save(owner, draft));
      const changes = this.lost && typedSince(this.lost, draft);
      if (changes) {
        this.record = saved;
        this.created = { saved, sent: this.lost! };
      }
      this.lost = null;
      this.creationKey = newUuid();
      return changes ? this.save(owner, saved.copyWith(changes)) : saved;
    } catch (failure) {
      if (hasNoAnswer(failure)) this.lost ??= draft;
      throw failure;
    }
  }

  private commit(owner: Owner, goOn: (saved: Item, action: EventAction) => void) {
    const { draft } = this.state;
    const action = this.isNew ? EventAction.CREATE : EventAction.UPDATE;
    this.act(
      `${this.about().name}/handleOnPressContinue`,
      () => this.send(action, () => (this.isNew ? this.createOnce(owner, draft) : this.save(owner, draft))),
      saved => {
        this.record = saved;
        const isCreated = this.created || action === EventAction.CREATE;
        if (isCreated) this.created = { saved, sent: this.state.draft };
        this.finish(saved, action, () => goOn(saved, isCreated ? EventAction.CREATE : action));
      },
    );
  }

  /** Somebody may go back before the server answers: then this tells her, and everybody else, what became of it. */
  private async send(action: EventAction, run: () => Promise<Item>) {
    const toast = this.toastComponent.current;
    const hasGone = () => !this.toastComponent.current;
    try {
      const item = await run();
      if (hasGone()) this.announce(item, action);
      return item;
    } catch (failure) {
      const isDeletion = action === EventAction.DELETE;
      if (hasGone()) toast?.present(isDeletion ? connectionErrorTitle(failure) : texts.page_not_saved, 'negative');
      throw failure;
    }
  }

  private finish(item: Item, action: EventAction, goOn: (item: Item, action: EventAction) => void) {
    this.left = true;
    this.announce(item, action);
    goOn(item, action);
  }

  protected announce(item: Item, action: EventAction) {
    const { event, key } = this.about();
    if (event) EventManager.getInstance().dispatchEvent(event, { action, [key]: item } as never);
  }

  handleOnPressDelete = () => {
    const question = this.removeQuestion();
    if (typeof question === 'string') this.askToRemove(question);
    else this.act(`${this.about().name}/removeQuestion`, () => question, this.askToRemove);
  };

  private askToRemove = (title: string) => {
    const owner = session().getOwner();
    if (!owner) return;
    this.dialogComponent.current?.present({
      title,
      buttonPositiveTitle: this.removeTitle(),
      buttonPositiveStyle: this.theme.background_destructive,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: () =>
        this.act(
          `${this.about().name}/handleOnPressDelete`,
          () => this.send(EventAction.DELETE, () => this.remove!(owner, this.record).then(() => this.record)),
          record => this.finish(record, EventAction.DELETE, (gone, action) => this.leave(gone, action)),
        ),
    });
  };

  /** What stands under the header's dots. */
  protected menu(): Action[] {
    if (this.isNew || !this.remove || !this.canSave()) return [];
    return [
      { title: this.removeTitle(), icon: 'trash-can-outline', destructive: true, onPress: this.handleOnPressDelete },
    ];
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  renderMenuButton = () => (
    <IconButton
      icon="dots-horizontal"
      label={texts.word_actions}
      onPress={() => this.menuSheet.current?.present({ actions: this.menu() })}
      testID={`${this.about().testID}-menu`}
    />
  );

  private renderFields() {
    if (this.awaited !== 'failed') return !this.awaited && this.fields();
    return (
      <InfoCardComponent
        icon="cloud-off-outline"
        title={texts.page_not_loaded}
        buttonTitle={texts.word_retry}
        onPress={this.loadData}
      />
    );
  }

  override render() {
    const { title, testID, save = texts.word_save } = this.about();
    this.reading = [];
    return this.frame(
      {
        title,
        back: true,
        rightButton: !this.awaited && this.menu().length ? this.renderMenuButton : undefined,
        testIDPrefix: testID,
        backTestID: `${testID}-back`,
        ...this.header(),
      },
      <KeyboardAvoidingViewWrapper style={this.theme.flex_1}>
        {this.around(
          <ScrollView
            style={this.theme.flex_1}
            contentContainerStyle={[this.theme.tablet_center, this.theme.pb24]}
            keyboardShouldPersistTaps="handled"
          >
            {this.renderFields()}
          </ScrollView>,
          !this.awaited && this.canSave() && (
            <ActionBar
              main={{ title: save, onPress: this.handleOnPressContinue, testID: `${testID}-save` }}
              other={
                this.another && this.isNew
                  ? { title: texts.page_save_another, onPress: this.handleOnPressAnother, testID: `${testID}-another` }
                  : undefined
              }
            />
          ),
        )}
        <ActionSheet ref={this.menuSheet} testID={`${testID}-menu-sheet`} />
      </KeyboardAvoidingViewWrapper>,
    );
  }
}
