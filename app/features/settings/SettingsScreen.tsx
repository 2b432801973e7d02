/*
 * Gives settings screens a shared way to draw a setting, run its press and redraw when the user,
 * business or shift changes. A press passes the setting's navigation to executeSettingsNavigation
 * together with situation, through which the action can ask, offer choices or demand a passcode.
 * The action sheet and passcode dialog behind these are mounted by frameSettings, so a subclass
 * has to render through it.
 */
import React, { type ReactNode } from 'react';
import PasscodeInputSelectorComponent from '@/features/access/PasscodeInputSelectorComponent';
import { EventType } from '@/foundation/EventManager';
import { textsOf } from '@/foundation/texts/Localization';
import { settings } from '@/foundation/texts/settings';
import ActionSheet from '@/ui/archetypes/ActionSheet';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import type { HeaderProps } from '@/ui/headers/HeaderComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import { executeSettingsNavigation, type SettingsActionContext } from './actions';
import type { SettingsNavigation, SettingsOption } from './setting';

const texts = textsOf(settings);

/** After each of them somebody may see other settings, or another value. */
const changes = [
  EventType.USER_CHANGED,
  EventType.BUSINESS_CHANGED,
  EventType.BUSINESS_USER_CHANGED,
  EventType.PROFILE_CHANGED,
  EventType.USER_BRAND_CHANGED,
  EventType.USER_LOAD_SOFT,
  EventType.SHIFT_CLOCK_CHANGED,
] as const;

/** Where settings are shown and pressed. */
export abstract class SettingsScreen<P extends ScreenProps, S = {}> extends ScreenComponent<P, S> {
  private sheet = React.createRef<InstanceType<typeof ActionSheet>>();

  private passcode = React.createRef<InstanceType<typeof PasscodeInputSelectorComponent>>();

  override componentDidMount() {
    // A subclass that overrides componentDidMount must call super, or its rows keep showing old
    // values after these events.
    for (const event of changes) this.listen(event, () => this.forceUpdate());
  }

  /**
   * The refs are read when an action calls, not when this object is built. If the sheet or the
   * passcode dialog is not mounted, the call does nothing.
   */
  protected get situation(): SettingsActionContext {
    return {
      navigation: this.props.navigation,
      theme: this.theme,
      ask: question => this.dialogComponent.current?.present(question),
      choose: (title, actions) => this.sheet.current?.present({ title, actions }),
      askPasscode: (question, then) => this.passcode.current?.present(question, then),
      act: (tag, run, done) => this.act(tag, run, done),
    };
  }

  protected press(navigation: SettingsNavigation) {
    executeSettingsNavigation(navigation, this.situation);
  }

  /**
   * What the second argument leaves undefined comes from the option, and a missing subtitle
   * becomes empty. A section page passes only a subtitle, so id, title and navigation are the
   * option's; a search entry brings all four.
   */
  protected renderSetting(
    option: SettingsOption,
    { id = option.id, title = option.texts[option.titleKey], subtitle = '', navigation = option.navigation } = {},
  ) {
    const { icon, deviceLocal } = option;
    return (
      <OptionRowComponent
        key={id}
        icon={icon}
        title={title}
        subtitle={subtitle}
        sign={deviceLocal ? { icon: 'cellphone', label: texts.settings_local } : undefined}
        onPress={() => this.press(navigation)}
        testID={`settings-${id}`}
      />
    );
  }

  /**
   * A null header is passed on as it is, for a page shown inside another that already has one.
   */
  protected frameSettings(header: HeaderProps | null, content: ReactNode) {
    return this.frame(
      header,
      <>
        {content}
        <ActionSheet ref={this.sheet} testID="settings-choice" />
        <PasscodeInputSelectorComponent ref={this.passcode} />
      </>,
    );
  }
}
