/*
 * Edits the details of one photo in a full-height sheet, for new and existing photos alike. The
 * caller hands over a draft and a save function; the draft is copied into state, changed there by
 * the fields, and given back as an answer. Saving and deleting both pass through accepts, which
 * waits for the caller's save and lets the sheet finish only if that succeeded. Failures and the
 * question before deleting share one dialog.
 */
import React from 'react';
import { Image, ScrollView, Text, View } from 'react-native';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { serviceRecords } from '@/foundation/texts/services/serviceRecords';
import {
  emptyServiceResourceDraft,
  ServiceResourceAccess,
  type ServiceResourceDraft,
  ServiceResourceType,
} from '@/models/orders/ServiceResource';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';
import ActionBar from '@/ui/controls/ActionBar';
import IconButton from '@/ui/controls/IconButton';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import { Touchable } from '@/ui/controls/Touchable';
import DialogComponent from '@/ui/dialogs/DialogComponent';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import PictureSheet from '@/ui/sheets/PictureSheet';

const texts = textsOf(serviceRecords);

interface Photo {
  title: string;
  /** What to show of it, when it is here. */
  picture: string | null;
  /**
   * Where the form starts. Its fields are copied when the sheet opens, so changes in the form do
   * not reach this object.
   */
  draft: ServiceResourceDraft;
  /** The server has it. */
  allowDelete?: boolean;
  /** Until the server has it, the form stays with all that was typed. */
  save(answer: Answer): Promise<unknown>;
}
/**
 * The two shapes are told apart by whether "draft" is among the keys, so a removal must not carry
 * one.
 */
export type Answer = { draft: ServiceResourceDraft } | { removed: true };

/**
 * The draft's fields lie flat beside the flag, so that a control can set its own field and leave
 * the others alone.
 */
interface State extends ServiceResourceDraft {
  saving: boolean;
}

const styles = (colors: Palette) => ({
  bar: { flexDirection: 'row', alignItems: 'center', paddingLeft: 24, paddingRight: 8 },
  title: { flex: 1, fontFamily: FontFamily.special_bold, fontSize: 18, color: colors.primaryText },
  content: { ...theme(colors).tablet_center, paddingBottom: 24 },
  preview: { height: 320, marginHorizontal: 24, backgroundColor: colors.primaryContent, borderRadius: 8 },
  picture: { flex: 1 },
  label: {
    marginTop: 16,
    marginHorizontal: 24,
    fontFamily: FontFamily.medium,
    fontSize: 16,
    color: colors.secondaryText,
  },
  field: { marginTop: 16, marginHorizontal: 24 },
  note: { minHeight: 80, maxHeight: 160 },
});

/** One photo: what it shows, who may see it, and a note. */
class ServiceResourceEditor extends AnswerSheet<{ testIDPrefix: string }, Photo, Answer, State> {
  override state: State = { ...emptyServiceResourceDraft(), saving: false };
  private viewer = React.createRef<InstanceType<typeof PictureSheet>>();
  private dialog = React.createRef<InstanceType<typeof DialogComponent>>();

  /**
   * Belongs to the photo now open and is replaced with the next one. Nothing on screen depends on
   * it, so it is kept out of state.
   */
  private save: Photo['save'] | null = null;

  /**
   * Overwrites what the previous photo left behind: its fields, its save function and its busy
   * flag. Without this, one mounted editor could not serve several photos in turn.
   */
  protected override opened({ draft, save }: Photo) {
    this.save = save;
    this.setState({ ...draft, saving: false });
  }

  /**
   * True lets the answer through, false keeps the form open. Only the busy flag changes on the
   * way, so type, access and note are still there for another try after a failure.
   */
  protected override async accepts(answer: Answer) {
    this.setState({ saving: true });
    try {
      // A rejected promise is what counts as failure. Any resolved value is accepted, even false.
      await this.save?.(answer);
      return true;
    } catch (failure) {
      error('ServiceResourceEditor/save', failure);
      this.dialog.current?.present({ title: connectionErrorTitle(failure) });
      return false;
    } finally {
      // Runs after success and failure alike, before the caller gets the result, so the save
      // button does not stay in its loading look.
      this.setState({ saving: false });
    }
  }

  protected override look({ title }: Photo) {
    return { snapPoints: ['100%' as const], label: title, testID: this.props.testIDPrefix };
  }

  /**
   * Deleting takes a second press. Only the confirming button answers with a removal; after that
   * it goes the way of a save, so a failed deletion also leaves the form open and shows its error
   * in this dialog.
   */
  private askToDelete = () =>
    this.dialog.current?.present({
      title: texts.service_photo_delete,
      buttonPositiveTitle: texts.word_delete,
      buttonPositiveStyle: this.theme.background_destructive,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: () => this.answer({ removed: true }),
    });

  /**
   * Draws the form from two sources: title, picture and the right to delete come from the photo as
   * it was handed over, the fields from state. Without a picture the preview is left out, and the
   * details can still be edited and saved.
   */
  protected override content({ title, picture, allowDelete }: Photo) {
    const { testIDPrefix } = this.props;
    const { type, access, note, saving } = this.state;
    return (
      <>
        <View style={this.styles.bar}>
          <Text style={this.styles.title} accessibilityRole="header">
            {title}
          </Text>
          {allowDelete && (
            <IconButton
              icon="trash-can-outline"
              label={texts.word_delete}
              onPress={this.askToDelete}
              testID={`${testIDPrefix}-delete`}
            />
          )}
          <IconButton icon="close" label={texts.word_close} onPress={this.dismiss} testID={`${testIDPrefix}-close`} />
        </View>
        <ScrollView style={this.theme.flex_1} contentContainerStyle={this.styles.content}>
          {picture && (
            <Touchable
              style={this.styles.preview}
              onPress={() => this.viewer.current?.present({ title, pictures: [picture], at: 0 })}
              accessibilityLabel={texts.service_photo_open}
              testID={`${testIDPrefix}-preview`}
            >
              <Image source={{ uri: picture }} style={this.styles.picture} resizeMode="contain" />
            </Touchable>
          )}
          <Text style={this.styles.label}>{texts.service_photo_kind}</Text>
          <ChoiceChips
            choices={[
              { value: ServiceResourceType.BEFORE, text: texts.service_photo_before },
              { value: ServiceResourceType.AFTER, text: texts.service_photo_after },
              { value: ServiceResourceType.NONE, text: texts.service_photo_none },
            ]}
            value={type}
            onChange={value => this.setState({ type: value })}
            testID={`${testIDPrefix}-kind`}
          />
          <Text style={this.styles.label}>{texts.service_photo_access}</Text>
          <ChoiceChips
            choices={[
              { value: ServiceResourceAccess.PRIVATE, text: texts.service_photo_private },
              { value: ServiceResourceAccess.PUBLIC, text: texts.service_photo_public },
            ]}
            value={access}
            onChange={value => this.setState({ access: value })}
            testID={`${testIDPrefix}-access`}
          />
          <TextInputComponent
            placeholder={texts.service_photo_note}
            value={note}
            onChangeText={text => this.setState({ note: text })}
            multiline
            style={this.styles.field}
            textStyle={this.styles.note}
            testID={`${testIDPrefix}-note`}
          />
        </ScrollView>
        <ActionBar
          main={{
            title: texts.word_save,
            loading: saving,
            // The three fields are picked by name, since state also holds the busy flag, which is
            // no part of a draft. A field added to the draft must be added here too, or it would
            // be lost on saving.
            onPress: () => this.answer({ draft: { type, access, note } }),
            testID: `${testIDPrefix}-save`,
          }}
        />
      </>
    );
  }

  /**
   * The viewer and the dialog stand beside the sheet and not within its content, so their refs do
   * not depend on what the sheet is drawing at the moment.
   */
  override render() {
    return (
      <>
        {super.render()}
        <PictureSheet ref={this.viewer} testID={`${this.props.testIDPrefix}-viewer`} />
        <DialogComponent ref={this.dialog} />
      </>
    );
  }
}

export default withAppearance(ServiceResourceEditor, styles);
