/*
 * Holds one message as a draft and sends it in steps. `begin` builds the draft from the route's
 * JSON or from scratch, `keep` stores it on the server, `consequence` keeps it and asks how many
 * people it would reach, and `save` publishes it. They share `draftId`, which `keep` sets on first
 * storing: `save` passes on only this id, so what goes out is what `keep` stored last, not what
 * the screen holds. `keep` must therefore have run before `save`.
 */
import React from 'react';
import { Text, View } from 'react-native';
import { hasReference } from '@/foundation/logs/ServerError';
import type { Palette } from '@/foundation/palette';
import type { Owner } from '@/foundation/session';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { orvaneMessages } from '@/foundation/texts/orvanes/orvaneMessages';
import type { Json } from '@/models/Model';
import {
  OrvaneBroadcast,
  OrvaneTarget,
  OrvaneBroadcastPriority as Priority,
  OrvaneBroadcastStatus as Status,
} from '@/models/orvane/OrvaneBroadcast';
import { OrvaneNode } from '@/models/orvane/OrvaneNode';
import type { Action } from '@/ui/archetypes/ActionSheet';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import PressField from '@/ui/controls/PressField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import { Touchable } from '@/ui/controls/Touchable';
import Section from '@/ui/parts/Section';
import { priorities } from './describeBroadcast';
import { explained } from './explained';
import { OrvaneBroadcastManager } from './managers/OrvaneBroadcastManager';
import { OrvaneOrganizationManager } from './managers/OrvaneOrganizationManager';
import OrvaneNodeSelector from './OrvaneNodeSelector';

const texts = textsOf(orvaneMessages);

interface Params {
  /** A draft to go on with. */
  broadcast?: Json;
}

/**
 * The `_selected` styles are laid over the plain ones and change only colours, so a chip keeps its
 * size when it is chosen.
 */
const styles = (colors: Palette) => ({
  chips: { flexDirection: 'row', gap: 8 },
  chip: {
    flex: 1,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: colors.borderPrimary,
    borderRadius: 8,
  },
  chip_selected: { backgroundColor: colors.primaryAccent, borderColor: colors.primaryAccent },
  chip_text: { fontFamily: FontFamily.medium, fontSize: 15, color: colors.primaryText },
  chip_text_selected: { color: colors.textOnDark },
});

/**
 * The reference by which `consequence` tells a message that has already gone out from every other
 * failure.
 */
const ALREADY_SENT = 'broadcast/published';

/**
 * A function rather than a constant, so the instance is fetched at each use and not while the
 * module loads.
 */
const manager = () => OrvaneBroadcastManager.getInstance();

/** Writes a message, says to whom it goes, and sends it once she has seen how many that are. */
class OrvaneBroadcastComposerView extends RecordForm<OrvaneBroadcast, ScreenProps<Params>> {
  /**
   * Gives `handleOnPressTargets` a hold on the selector that `fields` mounts; until then `current`
   * is null and a press does nothing.
   */
  private places = React.createRef<InstanceType<typeof OrvaneNodeSelector>>();
  /** As the server keeps it until it is sent. */
  private draftId = this.props.route.params?.broadcast?.id ?? null;

  about() {
    return {
      name: 'OrvaneBroadcastComposerView',
      title: texts.orvane_message_new,
      testID: 'orvane-composer',
      save: texts.word_send,
    };
  }

  private get organization() {
    return OrvaneOrganizationManager.getInstance().getCurrentOrganization();
  }

  /** Whoever chooses nobody writes to everybody. */
  begin() {
    // A draft from the route comes as plain JSON and has to become a model before the form can use
    // it. A new message starts with normal priority and one target, the root node of the
    // organization.
    const { broadcast } = this.props.route.params ?? {};
    if (broadcast) return new OrvaneBroadcast().deserialize(broadcast);
    const { rootNodeId = null, name = null } = this.organization ?? {};
    const everybody = new OrvaneTarget().copyWith({ nodeId: rootNodeId, name });
    return new OrvaneBroadcast().copyWith({ priority: Priority.NORMAL, targets: [everybody] });
  }

  /** The words and the groups as they stand. */
  private async keep({ title, body, priority, targets }: OrvaneBroadcast) {
    // The targets are left out here because they have a call of their own, which needs the id of a
    // stored draft.
    const words = { title, body, priority };
    // Without an id the draft is created, with one it is updated. Keeping the same message three
    // times thus makes one creation and two updates, not three drafts.
    const kept = this.draftId
      ? await explained(manager().update(this.draftId, words))
      : await explained(manager().create(this.organization?.id, words));
    // Stored before the targets are sent: should `setTargets` fail, the next try updates this
    // draft instead of creating a second one.
    this.draftId = kept.id;
    // The server gets node ids only; the names in the targets serve the field on the screen.
    const chosen = targets.map(({ nodeId }) => ({ nodeId }));
    await explained(manager().setTargets(kept.id, chosen));
  }

  /**
   * Stores the draft first, so that the server counts the receivers of what is on the screen now.
   * The count picks the sentence: 1 takes the text for one receiver, 12 the general text with 12
   * filled in. A null stands for no sentence to show.
   */
  protected override async consequence(_: Owner, draft: OrvaneBroadcast) {
    try {
      await this.keep(draft);
    } catch (failure) {
      // It was sent before, and the answer was lost: sending it again only tells so.
      const isSent = hasReference(failure, ALREADY_SENT);
      // The reference is checked first, so other failures cost no further request. If the words
      // differ, the first failure is thrown on, and she learns that her version did not go out.
      if (isSent && (await this.wasSentAs(draft))) return null;
      throw failure;
    }
    const count = await manager().preview(this.draftId);
    // The server says why it cannot be sent.
    if (!count) return null;
    return fillText(count === 1 ? texts.orvane_message_send_one : texts.orvane_message_send, { count });
  }

  /** A colleague may have sent other words than these. */
  private async wasSentAs({ title, body }: OrvaneBroadcast) {
    // Asks the server anew, because the local draft cannot show what was really sent.
    const sent = await manager().get(this.draftId);
    // The typed title is trimmed before comparing, so " Fire drill " matches a sent "Fire drill".
    // An empty, null or undefined body all count as null, so a message without a body still
    // matches itself.
    return sent.title === title?.trim() && (sent.body || null) === (body || null);
  }

  /**
   * Sends no words or targets, only the id; edits made after the last `keep` would not be in the
   * published message.
   */
  async save() {
    return new OrvaneBroadcast().deserialize(await explained(manager().publish(this.draftId)));
  }

  handleOnPressKeep = () => {
    // Stops before anything is sent if the form is not valid, since this way does not pass through
    // `save`.
    if (!this.isValidated()) return;
    this.act(
      'OrvaneBroadcastComposerView/handleOnPressKeep',
      () => this.keep(this.state.draft),
      () => this.props.navigation.goBack(),
    );
  };

  /**
   * A stored draft is not deleted but set to cancelled. One that was never stored has no id, so no
   * request is made and there is only the way back to take.
   */
  handleOnPressDiscard = () =>
    this.act(
      'OrvaneBroadcastComposerView/handleOnPressDiscard',
      async () => this.draftId && explained(manager().update(this.draftId, { status: Status.CANCELLED })),
      () => this.props.navigation.goBack(),
    );

  protected override menu(): Action[] {
    return [
      { title: texts.orvane_message_keep, icon: 'file-document-outline', onPress: this.handleOnPressKeep },
      {
        title: texts.orvane_message_discard,
        icon: 'trash-can-outline',
        destructive: true,
        onPress: this.handleOnPressDiscard,
      },
    ];
  }

  /**
   * The selector works with nodes, the draft with targets, so the list is translated both ways: a
   * target with `nodeId` 4 goes in as a node with `id` 4 and comes back as a target. The answer
   * replaces the whole list, and the names travel along because the field shows them.
   */
  handleOnPressTargets = () => {
    const chosen = this.state.draft.targets.map(({ nodeId, name }) => new OrvaneNode().copyWith({ id: nodeId, name }));
    this.places.current?.present(chosen, (nodes: OrvaneNode[]) =>
      this.change({ targets: nodes.map(({ id, name }) => new OrvaneTarget().copyWith({ nodeId: id, name })) }),
    );
  };

  /**
   * The chips keep no state of their own: the draft's priority decides which one is marked, and a
   * press writes it back through `change`. The roles let a screen reader announce them as one
   * group of options.
   */
  private renderPriorities() {
    return (
      <View style={this.styles.chips} role="radiogroup" aria-label={texts.orvane_priority}>
        {priorities().map(({ value, text }) => {
          const isChosen = this.state.draft.priority === value;
          return (
            <Touchable
              key={value}
              style={[this.styles.chip, isChosen && this.styles.chip_selected]}
              role="radio"
              aria-checked={isChosen}
              onPress={() => this.change({ priority: value })}
              testID={`orvane-composer-${value}`}
            >
              <Text style={[this.styles.chip_text, isChosen && this.styles.chip_text_selected]}>{text}</Text>
            </Touchable>
          );
        })}
      </View>
    );
  }

  /**
   * The selector stands outside the section and is opened through its ref, so the press field only
   * shows the joined names, for example "North, South".
   */
  fields() {
    return (
      <>
        <Section fields>
          <PressField
            text={this.state.draft.targets.map(({ name }) => name).join(', ')}
            placeholder={texts.orvane_message_receivers}
            onPress={this.handleOnPressTargets}
            required
            testID="orvane-composer-targets"
          />
          <TextInputComponent {...this.bind('title')} placeholder={texts.orvane_message_title} required />
          <TextInputComponent
            {...this.bind('body')}
            placeholder={texts.orvane_message_body}
            multiline
            numberOfLines={5}
            submitBehavior="newline"
          />
          {this.renderPriorities()}
        </Section>
        <OrvaneNodeSelector ref={this.places} several />
      </>
    );
  }
}

export default withAppearance(OrvaneBroadcastComposerView, styles);
