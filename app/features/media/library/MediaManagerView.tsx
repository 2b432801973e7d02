/*
 * Shows the media library and lets people view, add and delete pictures and films. A press on a
 * tile opens the picture or film sheet, and adding opens the picker, whose file is checked, given
 * a still if it is a film, and uploaded. Server work runs through act(), and its result is then
 * applied to the loaded pages, so the list need not be fetched again. The sheets are mounted once
 * beside the list and reached through refs.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import type { Upload } from '@/api/core/forms';
import { MediaApi } from '@/api/media';
import { within } from '@/foundation/attempts';
import { error } from '@/foundation/logs/errors';
import { inWords } from '@/foundation/logs/inWords';
import { type Owner, session } from '@/foundation/session';
import { deletion } from '@/foundation/texts/delete';
import { textsOf } from '@/foundation/texts/Localization';
import { media as mediaTexts } from '@/foundation/texts/media';
import { type Media, MediaType } from '@/models/media/Media';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import PickerSelectorComponent from '@/ui/sheets/PickerSelectorComponent/PickerSelectorComponent';
import PictureSheet from '@/ui/sheets/PictureSheet';
import { mediaSource, pictureAddress } from '../mediaSource';
import { drawStill } from './drawStill';
import FilmSheet from './FilmSheet';
import MediaCellComponent, { nameOfMedia } from './MediaCellComponent';

const texts = textsOf(mediaTexts, deletion);

/**
 * Comes to 52,428,800 bytes. A film of exactly this size is still accepted.
 */
const MOST_BYTES = 50 * 1024 * 1024;
/**
 * Limits how long an upload may be held up by drawing the still, which happens before anything is
 * sent.
 */
const STILL_MS = 10_000;

/** Why a film is not taken; the server would say so only after all of it has been sent. */
function problemOfFilm({ type, size = 0 }: Pick<Upload, 'type' | 'size'>) {
  // Types are compared in lower case, so "Video/MP4" counts as "video/mp4".
  const kind = type.toLowerCase();
  // Pictures leave here, so the checks on type and size below concern films alone.
  if (!kind.startsWith('video/')) return null;
  if (kind !== 'video/mp4') return texts.media_library_video_type_error;
  // A file whose size is not known counts as 0 and passes, which leaves the decision to the
  // server.
  return size > MOST_BYTES ? texts.media_library_video_size_error : null;
}

/** For lists. A film that this device cannot show is sent without. */
const findStill = ({ uri }: Upload) =>
  within('MediaManagerView/findStill', STILL_MS, () => drawStill(uri)).catch(failure => {
    // The failure is logged and becomes null, so a missing still does not stop the upload.
    error('MediaManagerView/findStill', failure);
    return null;
  });

/** The pictures and films of the business, from which its ads are made. */
class MediaManagerView extends RecordList<Media> {
  private picker = React.createRef<InstanceType<typeof PickerSelectorComponent>>();
  private pictures = React.createRef<InstanceType<typeof PictureSheet>>();
  private film = React.createRef<InstanceType<typeof FilmSheet>>();

  about() {
    return {
      name: 'MediaManagerView',
      title: texts.media_library_title,
      testID: 'media-manager',
      empty: texts.media_library_empty_title,
      emptyText: texts.media_library_empty_text,
      icon: 'folder-multiple-image',
      add: texts.media_library_add,
    } as const;
  }

  fetch({ userId, businessId }: Owner) {
    return ConnectionManager.getInstance(MediaApi).retrieveMedias(userId, businessId);
  }

  row(media: Media) {
    return new MediaCellComponent({ media, onPress: this.press, testID: `media-manager-${nameOfMedia(media)}` });
  }

  protected override columns() {
    return this.wide ? 4 : 2;
  }
  protected override canAdd() {
    return ApplicationManager.getInstance().hasProfessionalPermission();
  }
  protected override hasSearch() {
    return false;
  }

  // What people do -------------------------------------------------------------------------------------------------------

  open(media: Media | null) {
    // Null comes from adding, not from a tile, and opens the picker.
    if (!media) this.picker.current?.present();
    else if (media.isVideo()) this.openFilm(media);
    else this.openPicture(media);
  }

  private openPicture(media: Media) {
    // The sheet can leaf through the pictures, so it gets all loaded ones that have an address,
    // and films are left out. Addresses, start position and deletion share this list, so their
    // positions agree: with picture A, film B and picture C loaded, the list is A, C; pressing C
    // opens at 1, and deleting at 1 means C. A pressed picture that is not in the list opens the
    // sheet at 0.
    const pictures = (this.pages.items ?? []).filter(one => !one.isVideo() && one.getPlaybackUrl());
    this.act(
      'MediaManagerView/openPicture',
      () => Promise.all(pictures.map(one => pictureAddress(one.getPlaybackUrl()!))),
      addresses =>
        this.pictures.current?.present({
          title: texts.media_library_picture,
          pictures: addresses,
          at: Math.max(0, pictures.indexOf(media)),
          onDelete: this.canAdd() ? at => this.confirmDeleteMedia(pictures[at]) : undefined,
        }),
    );
  }

  private openFilm(media: Media) {
    const address = media.getPlaybackUrl();
    // Without an address there is nothing to play, so the press has no effect.
    if (!address) return;
    this.act(
      'MediaManagerView/openVideoViewer',
      () => mediaSource(address),
      source =>
        this.film.current?.present({
          title: nameOfMedia(media),
          source,
          onDelete: this.canAdd() ? () => this.confirmDeleteMedia(media) : undefined,
        }),
    );
  }

  /**
   * An arrow function, because it is handed to the picker as a prop and still needs this. The file
   * is checked before the owner, so an unsuitable film is reported without any request. After the
   * upload the new media goes to the front of the list.
   */
  private handleOnPickerResolved = (file: Upload) => {
    const owner = session().getOwner();
    const problem = problemOfFilm(file);
    if (problem) return this.dialogComponent.current?.present({ title: problem });
    if (!owner) return;
    const { userId, businessId } = owner;
    this.act(
      'MediaManagerView/handleOnPickerResolved',
      async () => {
        // Pictures get no still. For a film the upload waits for it, because both go out in the
        // same request.
        const still = file.type.toLowerCase().startsWith('video/') ? await findStill(file) : null;
        return ConnectionManager.getInstance(MediaApi).createMedia(userId, businessId, file, MediaType.USER, still);
      },
      media => this.pages.change(medias => [media, ...medias]),
    );
  };

  /**
   * Only asks; the deletion starts with the positive button. The owner is read before the
   * question, so the request goes to the business that was active when it was asked.
   */
  private confirmDeleteMedia(media: Media) {
    const owner = session().getOwner();
    if (!owner) return;
    const { userId, businessId } = owner;
    this.dialogComponent.current?.present({
      title: texts.delete_question,
      buttonPositiveTitle: texts.word_delete,
      buttonPositiveStyle: this.theme.background_destructive,
      buttonNegativeTitle: texts.word_cancel,
      // The tile is dropped from the list only after the server has deleted the media. When the
      // server answers that it is still needed, inWords() supplies a text that says so in place of
      // a general failure.
      buttonPositiveOnPress: () =>
        this.act(
          'MediaManagerView/confirmDeleteMedia',
          () =>
            inWords(ConnectionManager.getInstance(MediaApi).deleteMedia(userId, businessId, media.id), {
              'request/still_needed': () => texts.media_library_needed,
            }),
          () => this.pages.drop(media),
        ),
    });
  }

  /**
   * The picker and both sheets are added after the base's own board, which must stay in the result
   * because it draws the list.
   */
  override renderBoard() {
    return (
      <>
        {super.renderBoard()}
        <PickerSelectorComponent
          ref={this.picker}
          title={texts.media_library_add}
          onlyImage
          allowVideo
          keepOriginalMedia
          onPickerResolved={this.handleOnPickerResolved}
          testID="media-manager-picker"
        />
        <PictureSheet ref={this.pictures} testID="media-manager-pictures" />
        <FilmSheet ref={this.film} testID="media-manager-film" />
      </>
    );
  }
}

export default withAppearance(MediaManagerView);
