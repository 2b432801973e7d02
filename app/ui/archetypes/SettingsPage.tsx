import { isValidElement, type ReactElement } from 'react';
import { ScrollView, View } from 'react-native';
import { error } from '@/foundation/logs/errors';
import { type Owner, session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { page } from '@/foundation/texts/page';
import { EntityOptionReference } from '@/models/accounts/EntityOption';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { ScreenComponent, type ScreenProps } from '../base/ScreenComponent';
import ActionBar, { type Act } from '../controls/ActionBar';
import OptionRowComponent from '../lists/OptionRowComponent';
import SwitchRowComponent from '../lists/SwitchRowComponent';
import KeyboardAvoidingViewWrapper from '../parts/KeyboardAvoidingViewWrapper';
import Section from '../parts/Section';

const texts = textsOf(page);

interface SettingsAbout {
  /** The class, for reports. */
  name: string;
  title: string;
  /** Before the role in each test identifier. */
  testID: string;
}

/** Saved as it is switched. */
export interface SettingSwitch<Option> {
  option: Option;
  title: string;
  subtitle?: string;
  /** What follows from the new value. */
  after?: (active: boolean) => void;
}

/** Leads to a page of its own. */
export interface SettingLink {
  icon?: string;
  title: string;
  subtitle?: string;
  open: () => void;
}

export interface SettingSection<Option> {
  title?: string;
  /** What does not apply to this business is left out as false. Rows of another kind are given as they are drawn. */
  rows: (SettingSwitch<Option> | SettingLink | ReactElement | false | null | undefined)[];
  /** The rows are fields, or have a ground of their own. */
  fields?: boolean;
  bare?: boolean;
}

interface SettingsProps extends ScreenProps {
  /** Inside another screen, which has the header. */
  embedded?: boolean;
}

type OptionName = keyof typeof EntityOptionReference;

/** Settings that are saved as people switch them: each row waits by itself, and there is no button. */
export abstract class SettingsPage<
  Option extends string = OptionName,
  P extends SettingsProps = SettingsProps,
  Extra extends object = {},
> extends ScreenComponent<P, { saving: Option[] } & Extra> {
  override state = { saving: [], ...this.extra() } as unknown as { saving: Option[] } & Extra;

  abstract about(): SettingsAbout;
  abstract sections(): SettingSection<Option>[];
  /** What the server holds: an option of the acting business or person, unless a page has settings of another kind. */
  protected read(option: Option): boolean {
    const reference = EntityOptionReference[option as OptionName];
    return ApplicationManager.getInstance().getEntityOption()?.isOn(reference) ?? false;
  }
  protected write(owner: Owner, option: Option, active: boolean): Promise<unknown> {
    const reference = EntityOptionReference[option as OptionName];
    return ApplicationManager.getInstance().updateEntityOption(owner.userId, owner.businessId, reference, active);
  }
  /** State that the page has besides. */
  protected extra() {
    return {} as Extra;
  }

  /** Saves what is typed, while there is any: switches need no button. */
  protected main(): Act | null {
    return null;
  }

  private mark(option: Option, saving: boolean) {
    this.setState(now => {
      const others = now.saving.filter(other => other !== option);
      return { saving: saving ? [...others, option] : others } as { saving: Option[] } & Extra;
    });
  }

  /** Saves one setting while its row waits. A refused one keeps its value, and a word says so, also to whoever has left. */
  protected async save(option: Option, run: (owner: Owner) => Promise<unknown>): Promise<boolean> {
    const owner = session().getOwner();
    if (!owner) return false;
    this.mark(option, true);
    const toast = this.toastComponent.current;
    const isSaved = await run(owner).then(
      () => true,
      failure => {
        error(`${this.about().name}/save`, failure);
        toast?.present(texts.page_not_saved, 'negative');
        return false;
      },
    );
    this.mark(option, false);
    return isSaved;
  }

  private change = ({ option, after }: SettingSwitch<Option>, active: boolean) =>
    this.save(option, async owner => {
      await this.write(owner, option, active);
      after?.(active);
    });

  private renderRow(row: SettingSection<Option>['rows'][number], place: string) {
    if (!row || isValidElement(row)) return row;
    const testID = `${this.about().testID}-${'option' in row ? row.option.toLowerCase().replaceAll('_', '-') : place}`;
    if ('open' in row) {
      const { open, ...link } = row;
      return <OptionRowComponent key={row.title} {...link} onPress={open} testID={testID} />;
    }
    const { option, title, subtitle } = row as SettingSwitch<Option>;
    return (
      <SwitchRowComponent
        key={option}
        title={title}
        subtitle={subtitle}
        active={this.read(option)}
        loading={this.state.saving.includes(option)}
        onChange={active => this.change(row as SettingSwitch<Option>, active)}
        testID={testID}
      />
    );
  }

  override render() {
    const { title, testID } = this.about();
    const main = this.main();
    return this.frame(
      this.props.embedded
        ? null
        : { title, back: this.props.navigation.canGoBack(), testIDPrefix: testID, backTestID: `${testID}-back` },
      <KeyboardAvoidingViewWrapper style={this.theme.flex_1}>
        <ScrollView style={this.theme.flex_1} keyboardShouldPersistTaps="handled">
          <View style={[this.theme.tablet_center, this.theme.pb24]}>
            {this.sections().map(
              ({ title: name, rows, ...ground }, at) =>
                rows.some(Boolean) && (
                  <Section key={name ?? at} title={name} {...ground}>
                    {rows.map((row, place) => this.renderRow(row, `link-${at + 1}-${place + 1}`))}
                  </Section>
                ),
            )}
          </View>
        </ScrollView>
        {main && <ActionBar main={main} />}
      </KeyboardAvoidingViewWrapper>,
    );
  }
}
