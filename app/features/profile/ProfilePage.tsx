/*
 * Lays out a profile page from what its subclasses supply: a picture at the side and titled
 * sections of facts. A picked picture goes into the state first and is shown from there while
 * upload runs; after a success keepPicture passes its uri on to the rest of the app. Whoever may
 * not change the picture sees a plain avatar, and a section without an edit handler has no action.
 */
import type { Upload } from '@/api/core/forms';
import PictureField from '@/features/onboarding/PictureField';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import { textsOf } from '@/foundation/texts/Localization';
import { personal } from '@/foundation/texts/personal';
import { Overview } from '@/ui/archetypes/Overview';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import FactRow from '@/ui/lists/FactRow';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import { Icon } from '@/ui/parts/Icon';
import Section from '@/ui/parts/Section';

const texts = textsOf(personal);

interface ProfileField {
  label: string;
  /**
   * Null, undefined and the empty string are all shown as missing.
   */
  value: string | null | undefined;
  verified?: boolean;
}

export interface ProfileSection {
  title: string;
  fields: ProfileField[];
  /** Null for whoever may only look. */
  edit?: (() => void) | null;
  testID?: string;
}

interface ProfilePicture {
  title: string;
  source: string | null;
  initials: string;
  isLogo?: boolean;
  pixels?: number;
  canChange: boolean;
}

interface Extra {
  /** The one that was chosen here. */
  picture: Upload | null;
  uploading: boolean;
}

/** What somebody, or a business, says of itself: the picture, and facts in sections that lead to where they change. */
export abstract class ProfilePage<Account> extends Overview<Account, ScreenProps, Extra> {
  protected abstract parts(account: Account): ProfileSection[];
  protected abstract picture(account: Account): ProfilePicture;
  /**
   * The result is not used, only whether the promise fulfils or rejects.
   */
  protected abstract upload(picture: Upload): Promise<unknown>;
  /** The others show the new picture, too. */
  protected abstract keepPicture(address: string): void;

  protected override extra(): Extra {
    return { picture: null, uploading: false };
  }

  /** It shows at once. */
  handleOnPickerResolved = async (picture: Upload) => {
    // Set before the upload starts, so the choice is visible while the request is still under way.
    this.setState({ picture, uploading: true });
    try {
      await this.upload(picture);
      // Reached only after a successful upload; a rejected one jumps to the catch, and the others
      // are told nothing.
      this.keepPicture(picture.uri);
    } catch (failure) {
      error(`${this.about().name}/handleUploadImage`, failure);
      this.dialogComponent.current?.present({ title: connectionErrorTitle(failure) });
    }
    // Runs after success and failure alike, because the catch does not throw again. Otherwise the
    // field would stay in its loading state.
    this.setState({ uploading: false });
  };

  private renderPicture({ source, canChange, title, initials, ...look }: ProfilePicture) {
    const { picture, uploading } = this.state;
    // The picked picture comes before the one of the account, so new data arriving during an
    // upload does not bring the old one back.
    const shown = picture ?? source;
    return (
      <Section fields>
        {canChange ? (
          <PictureField
            {...look}
            title={title}
            source={shown}
            initials={initials}
            loading={uploading}
            onChange={this.handleOnPickerResolved}
            testID={`${this.about().testID}-picture`}
          />
        ) : (
          <AvatarComponent size={72} source={shown} initials={initials} style={{ alignSelf: 'center' }} />
        )}
      </Section>
    );
  }

  /**
   * The label is also the key, so labels have to differ within a section. A verified "Email", for
   * example, becomes "Email · " with the word for verified after it, and gets a mark.
   */
  private renderField = ({ label, value, verified }: ProfileField) => (
    <FactRow
      key={label}
      label={verified ? `${label} · ${texts.personal_verified}` : label}
      mark={verified && <Icon name="check-decagram" size={14} color={this.colors.positive} />}
      value={value || texts.personal_missing}
    />
  );

  /**
   * Sections without fields drop out, so a subclass may return one with an empty list instead of
   * leaving it out. A null edit becomes undefined, which gives the section no press handler.
   */
  sections(account: Account) {
    return [
      { side: true, body: this.renderPicture(this.picture(account)) },
      ...this.parts(account)
        .filter(({ fields }) => fields.length)
        .map(({ title, fields, edit, testID }) => ({
          body: (
            <Section title={title} link={texts.word_edit} onPress={edit ?? undefined} testID={testID}>
              {fields.map(this.renderField)}
            </Section>
          ),
        })),
    ];
  }
}
