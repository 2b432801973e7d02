/*
 * Shows a wall of photos that can be filtered, sorted, added to, changed and deleted. The
 * inherited list asks for one page at a time and turns each photo into a tile; the chips and the
 * menu change the filter that goes along with the request. Adding leads from the picker to the
 * editor, changing leads from a tile to the same editor. In both cases the server is asked first,
 * and the list on the screen is adjusted by hand once it has answered.
 */
import React from 'react';
import { View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import type { Upload } from '@/api/core/forms';
import { OrderStatesApi } from '@/api/orderStates';
import { pictureAddress } from '@/features/media/mediaSource';
import { type Owner, session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { serviceRecords } from '@/foundation/texts/services/serviceRecords';
import {
  emptyServiceResourceDraft,
  type ServiceResource,
  ServiceResourceAccess,
  ServiceResourceType,
} from '@/models/orders/ServiceResource';
import { PagedList } from '@/ui/archetypes/PagedList';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import PickerSelectorComponent from '@/ui/sheets/PickerSelectorComponent/PickerSelectorComponent';
import { photoKinds } from './photoKinds';
import ServiceResourceEditor from './ServiceResourceEditor';
import WallTile from './WallTile';

const texts = textsOf(serviceRecords);

/** Null stands for all. */
interface Filter {
  type: ServiceResourceType | null;
  access: ServiceResourceAccess | null;
  /**
   * Part of the filter, so a change of order takes the same way as a change of type.
   */
  order: 'newest' | 'oldest';
}

/**
 * Fetched at each use instead of being held in a constant from the moment the module loads.
 */
const client = () => ConnectionManager.getInstance(OrderStatesApi);

/** Photos of what was done for customers, and who may see them. */
class SocialWallView extends PagedList<ServiceResource, Filter> {
  private picker = React.createRef<InstanceType<typeof PickerSelectorComponent>>();
  private editor = React.createRef<InstanceType<typeof ServiceResourceEditor>>();

  about() {
    return {
      name: 'SocialWallView',
      title: texts.service_photo_wall,
      testID: 'social-wall',
      empty: texts.service_photo_wall_empty,
      emptyText: texts.service_photo_wall_text,
      icon: 'camera-outline',
      add: texts.service_photo_add,
    } as const;
  }

  protected override noFilter(): Filter {
    return { type: null, access: null, order: 'newest' };
  }
  protected override pageSize() {
    return 30;
  }
  protected override columns() {
    // Four tiles beside each other on a wide screen, two on others.
    return this.wide ? 4 : 2;
  }
  protected override hasSearch() {
    return false;
  }

  async page({ userId, businessId }: Owner, from: number, limit: number) {
    const { filter } = this.state;
    // Filter and order travel with the request, so sorting and sifting are left to the server.
    // `from` and `limit` cut out the stretch: with pages of 30, the second begins at 30.
    return (await client().retrieveServiceResourceWall(userId, businessId, { ...filter, from, limit })).resources;
  }

  row(photo: ServiceResource) {
    // A photo without a type gets the word for `NONE`.
    const kind = photoKinds()[photo.type ?? ServiceResourceType.NONE];
    return new WallTile({ photo, kind, onPress: this.press, testID: 'social-wall-photo' });
  }

  // What people do -------------------------------------------------------------------------------------------------------

  open(photo: ServiceResource | null) {
    // Null means a new photo, which begins with the picker. An existing one needs an owner,
    // otherwise nothing happens. Its picture address is worked out first, and the editor opens
    // when that is ready.
    const owner = session().getOwner();
    if (!photo) this.picker.current?.present();
    else if (owner)
      this.act(
        'SocialWallView/open',
        async () => photo.resourceUrl && pictureAddress(photo.resourceUrl),
        picture => this.edit(owner, photo, picture),
      );
  }

  private edit({ userId, businessId }: Owner, photo: ServiceResource, picture: string | null) {
    this.editor.current?.present({
      title: texts.service_photo_edit,
      picture,
      draft: photo.draft(),
      allowDelete: true,
      // The answer holds a draft to save or, without one, asks for deletion. The list changes
      // after the server has answered, so a failed call leaves the photo where it was.
      save: async answer => {
        if ('draft' in answer)
          this.place(await client().updateServiceResourceWall(userId, businessId, photo.id, answer.draft));
        else {
          await client().deleteServiceResourceWall(userId, businessId, photo.id);
          this.pages.drop(photo);
        }
      },
    });
  }

  /** A photo leaves the list with what it was filtered by. */
  private place(photo: ServiceResource) {
    // Null in the filter lets everything through. With the filter on public photos, one that was
    // just made private no longer fits and is dropped; under "all" it is put back in its changed
    // form.
    const { type, access } = this.state.filter;
    const fits = (!type || type === photo.type) && (!access || access === photo.access);
    if (fits) this.pages.put(photo);
    else this.pages.drop(photo);
  }

  private handleOnPicked = (file: Upload) => {
    const { userId, businessId } = session().getOwner() ?? {};
    this.editor.current?.present({
      title: texts.service_photo_add,
      picture: file.uri,
      draft: emptyServiceResourceDraft(),
      save: async answer => {
        // Deletion is not offered for a photo that does not exist yet, so an answer without a
        // draft has nothing to do.
        if (!('draft' in answer)) return;
        // File and draft go up together. The list gets the photo that the server returns, since
        // that one has the id which later changes need.
        const photo = await client().createServiceResourceWall(userId, businessId, file, answer.draft);
        this.pages.change(photos => [photo, ...photos]);
      },
    });
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  protected override filters() {
    const { type, access } = this.state.filter;
    const all = { value: null, text: texts.word_all };
    const { PUBLIC, PRIVATE } = ServiceResourceAccess;
    // On a wide screen the two rows of chips share one line in equal halves. Otherwise this is
    // false, which React Native ignores as a style.
    const half = this.wide && { flex: 1 };
    return (
      <View style={this.wide && { flexDirection: 'row' }}>
        <ChoiceChips
          style={half}
          choices={[all, ...Object.values(ServiceResourceType).map(value => ({ value, text: photoKinds()[value] }))]}
          value={type}
          onChange={chosen => this.choose({ type: chosen })}
          testID="social-wall-type"
        />
        <ChoiceChips
          style={half}
          choices={[
            all,
            { value: PUBLIC, text: texts.service_photo_public },
            { value: PRIVATE, text: texts.service_photo_private },
          ]}
          value={access}
          onChange={chosen => this.choose({ access: chosen })}
          testID="social-wall-access"
        />
      </View>
    );
  }

  /**
   * The mark follows the filter in the state, so it moves as soon as another order is chosen.
   */
  protected override menu() {
    const { order } = this.state.filter;
    return [
      {
        title: texts.service_photo_sort_newest,
        icon: 'sort-clock-descending-outline',
        selected: order === 'newest',
        onPress: () => this.choose({ order: 'newest' }),
      },
      {
        title: texts.service_photo_sort_oldest,
        icon: 'sort-clock-ascending-outline',
        selected: order === 'oldest',
        onPress: () => this.choose({ order: 'oldest' }),
      },
    ];
  }

  /**
   * Picker and editor are added to the inherited board because `open` and `handleOnPicked` reach
   * them through refs; while they are not mounted, those calls do nothing.
   */
  override renderBoard() {
    return (
      <>
        {super.renderBoard()}
        <PickerSelectorComponent
          ref={this.picker}
          title={texts.service_photo_add}
          keepOriginalMedia
          onPickerResolved={this.handleOnPicked}
          testID="social-wall-picker"
        />
        <ServiceResourceEditor ref={this.editor} testIDPrefix="social-wall-save" />
      </>
    );
  }
}

export default withAppearance(SocialWallView);
