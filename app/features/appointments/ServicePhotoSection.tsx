/*
 * Shows the photos of one appointment and, below them, those of the customer's earlier visits, and
 * leads through adding, viewing and editing them. Loading has two stages: reload fetches both
 * lists, then read fetches the file behind each address and stores it by that address, so tiles
 * fill in one after another. A new photo goes from the picker to the editor; an existing one goes
 * from its tile to the viewer and from there, if allowed, to the editor. The editor gets reload as
 * its follow-up, so the lists come from the server again and are not patched here.
 */
import React from 'react';
import { Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import type { Upload } from '@/api/core/forms';
import { FilesApi } from '@/api/files';
import { OrderStatesApi } from '@/api/orderStates';
import { error } from '@/foundation/logs/errors';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { serviceRecords } from '@/foundation/texts/services/serviceRecords';
import {
  emptyServiceResourceDraft,
  type ServiceResource,
  ServiceResourceAccess,
  ServiceResourceType,
} from '@/models/orders/ServiceResource';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';
import { RemoteImage } from '@/ui/parts/RemoteImage';
import Section from '@/ui/parts/Section';
import PickerSelectorComponent from '@/ui/sheets/PickerSelectorComponent/PickerSelectorComponent';
import PictureSheet from '@/ui/sheets/PictureSheet';
import { photoKinds } from './photoKinds';
import ServiceResourceEditor from './ServiceResourceEditor';

const texts = textsOf(serviceRecords);

interface PhotosProps {
  serviceId: number;
  /**
   * Not sent with the requests, which go by the appointment alone. A change of customer makes the
   * section load again, because the history depends on it.
   */
  customerId: number | null;
  /** May add photos and say what they show. */
  canEdit: boolean;
  testIDPrefix: string;
}

interface State {
  current: ServiceResource[];
  history: ServiceResource[];
  /** By their addresses, once they are here: some are for the team alone. */
  contents: Record<string, string>;
}

const styles = (colors: Palette) => ({
  grid: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    columnGap: '2%',
    rowGap: 12,
    paddingHorizontal: 24,
    paddingVertical: 12,
  },
  tile: { width: '32%' },
  picture: {
    width: '100%',
    aspectRatio: 1,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    backgroundColor: colors.primaryContent,
    borderRadius: 8,
  },
  label: { flexDirection: 'row', alignItems: 'center', gap: 4, marginTop: 4 },
  label_text: { flex: 1, fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
  empty: { padding: 24, fontFamily: FontFamily.regular, fontSize: 16, color: colors.secondaryText },
});

/**
 * Looked up at each call instead of being held, with the calls for appointments and for files on
 * one object.
 */
const client = () => ConnectionManager.getInstance(OrderStatesApi, FilesApi);
/**
 * Null when there is no user; it is passed on to the requests as it is.
 */
const me = () => ApplicationManager.getInstance().getUser()?.id ?? null;

/** What was photographed in this appointment, and in earlier ones of the same customer. */
class ServicePhotoSection extends ManagedComponent<PhotosProps, State> {
  /**
   * Contents outlive a reload, since only the two lists are replaced then. A file that was read
   * once is not fetched again while this section stays mounted.
   */
  override state: State = { current: [], history: [], contents: {} };
  private picker = React.createRef<InstanceType<typeof PickerSelectorComponent>>();
  private editor = React.createRef<InstanceType<typeof ServiceResourceEditor>>();
  private viewer = React.createRef<InstanceType<typeof PictureSheet>>();

  override componentDidMount() {
    this.reload();
  }
  /**
   * Setting state also ends up here, with the same props. Without this comparison reload would
   * trigger itself again and again.
   */
  override componentDidUpdate({ serviceId, customerId }: PhotosProps) {
    if (serviceId !== this.props.serviceId || customerId !== this.props.customerId) this.reload();
  }

  /** The page does without them when they cannot be read. */
  reload = async () => {
    const { serviceId } = this.props;
    // Taken before the requests start. If the section moves from appointment 7 to 8 while 7 is
    // still loading, the reload for 8 takes a newer turn and the late answer for 7 is dropped
    // below.
    const isCurrent = this.turn('photos');
    try {
      // Both lists or neither: if one request fails, the catch below runs and whatever was on show
      // before stays.
      const [current, history] = await Promise.all([
        client().retrieveServiceResources(me(), serviceId),
        client().retrieveServiceResourceHistory(me(), serviceId),
      ]);
      if (!isCurrent()) return;
      // The lists go in before any file is read, so the tiles appear at once with a placeholder
      // icon.
      this.setState({ current, history });
      for (const { resourceUrl } of [...current, ...history]) if (resourceUrl) this.read(resourceUrl);
    } catch (failure) {
      error('ServicePhotoSection/reload', failure);
    }
  };

  /**
   * Fetches one file unless its content is already here. A failure concerns that tile alone: it is
   * logged, the icon stays, and the next reload tries again.
   */
  private read(address: string) {
    if (this.state.contents[address]) return;
    // Several files are under way together and finish in any order. The updater form builds on the
    // latest contents; spreading this.state.contents instead could lose a file that arrived in the
    // same batch.
    client()
      .readFile(address)
      .then(content => this.setState(({ contents }) => ({ contents: { ...contents, [address]: content } })))
      .catch(failure => error('ServicePhotoSection/read', failure));
  }

  // What people do -------------------------------------------------------------------------------------------------------

  handleOnPressAdd = () => this.picker.current?.present();

  /**
   * Nothing is uploaded yet. The editor previews the picked file from its local uri, and the
   * upload happens in save, together with what was entered about it.
   */
  private handleOnPicked = (file: Upload) => {
    const { serviceId } = this.props;
    this.editor.current?.present(
      {
        title: texts.service_photo_add,
        picture: file.uri,
        draft: emptyServiceResourceDraft(),
        // An answer is either a draft or a removal, and the check narrows it to the draft.
        // Deletion is not offered for a new photo, so the removal case sends nothing and resolves
        // to false.
        save: async answer => 'draft' in answer && client().createServiceResource(me(), serviceId, file, answer.draft),
      },
      this.reload,
    );
  };

  /**
   * Null until the file has been read, and also for a photo without an address, because reload
   * reads nothing under an empty key.
   */
  private pictureOf = ({ resourceUrl }: ServiceResource) => this.state.contents[resourceUrl ?? ''] ?? null;

  /**
   * Unlike a new photo, this one can be deleted, so save has two outcomes: a draft updates the
   * photo under this appointment, a removal deletes it through the business it belongs to. The
   * appointment's id is taken when the editor opens, so a later change of props does not redirect
   * the save.
   */
  private edit(photo: ServiceResource) {
    const { serviceId } = this.props;
    this.editor.current?.present(
      {
        title: texts.service_photo_edit,
        picture: this.pictureOf(photo),
        draft: photo.draft(),
        allowDelete: true,
        save: answer =>
          'draft' in answer
            ? client().updateServiceResource(me(), serviceId, photo.id, answer.draft)
            : client().deleteServiceResourceWall(me(), photo.businessId, photo.id),
      },
      this.reload,
    );
  }

  /** Those of earlier visits are only looked at. */
  private open(photo: ServiceResource) {
    const { canEdit, serviceId } = this.props;
    // Decided by the photo's own appointment and not by the list it was pressed in, as both lists
    // share renderTile.
    const isOwn = photo.serviceId === serviceId;
    // A missing type counts as NONE. That is why the title below may treat the type as present:
    // its lookup runs only for a real kind.
    const isOther = (photo.type ?? ServiceResourceType.NONE) === ServiceResourceType.NONE;
    // Without onEdit the viewer has no way into the editor. It takes both the right to edit and a
    // photo of this very appointment.
    this.viewer.current?.present({
      title: isOther ? texts.service_photo_edit : photoKinds()[photo.type!],
      pictures: [this.pictureOf(photo) ?? ''],
      at: 0,
      text: photo.note ?? '',
      onEdit: canEdit && isOwn ? () => this.edit(photo) : undefined,
    });
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  renderTile = (photo: ServiceResource) => {
    const { type, access, note, resourceUrl, id } = photo;
    // Null or undefined falls back to the caption for NONE, so the lookup gets a key either way.
    const kind = photoKinds()[type ?? ServiceResourceType.NONE];
    return (
      <Touchable
        key={id}
        style={this.styles.tile}
        onPress={() => this.open(photo)}
        accessibilityLabel={[texts.service_photo_edit, kind, note].filter(Boolean).join(', ')}
        testID={`${this.props.testIDPrefix}-photo`}
      >
        <View style={this.styles.picture}>
          <RemoteImage address={this.state.contents[resourceUrl ?? ''] ?? null}>
            <Icon name="image-outline" size={32} color={this.colors.iconMuted} />
          </RemoteImage>
        </View>
        <View style={this.styles.label}>
          <Icon
            name={access === ServiceResourceAccess.PUBLIC ? 'earth' : 'lock-outline'}
            size={16}
            color={this.colors.iconSecondary}
          />
          <Text style={this.styles.label_text} numberOfLines={1}>
            {kind}
          </Text>
        </View>
      </Touchable>
    );
  };

  /**
   * Picker, editor and viewer are mounted whatever the lists hold, since the handlers reach them
   * through refs and a null ref would make a press do nothing. This visit's section stays when
   * empty and says so; the history is left out altogether.
   */
  override render() {
    const { canEdit, testIDPrefix } = this.props;
    const { current, history } = this.state;
    return (
      <>
        <PickerSelectorComponent
          ref={this.picker}
          title={texts.service_photo_add}
          keepOriginalMedia
          onPickerResolved={this.handleOnPicked}
          testID={`${testIDPrefix}-picker`}
        />
        <ServiceResourceEditor ref={this.editor} testIDPrefix={`${testIDPrefix}-editor`} />
        <PictureSheet ref={this.viewer} testID={`${testIDPrefix}-viewer`} />
        <Section
          title={texts.service_photo_visit}
          icon="camera-plus-outline"
          onPress={canEdit ? this.handleOnPressAdd : undefined}
          testID={`${testIDPrefix}-control-2`}
        >
          {current.length ? (
            <View style={this.styles.grid}>{current.map(this.renderTile)}</View>
          ) : (
            <Text style={this.styles.empty}>{texts.service_photo_empty}</Text>
          )}
        </Section>
        {history.length > 0 && (
          <Section title={texts.service_photo_history}>
            <View style={this.styles.grid}>{history.map(this.renderTile)}</View>
          </Section>
        )}
      </>
    );
  }
}

export default withAppearance(ServicePhotoSection, styles);
