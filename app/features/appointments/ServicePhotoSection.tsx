import React from 'react';
import { Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import type { Upload } from '@/api/core/forms';
import { FilesApi } from '@/api/files';
import { OrderStatesApi } from '@/api/orderStates';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { serviceRecords } from '@/foundation/texts/services/serviceRecords';
import {
  emptyServiceResourceDraft,
  type ServiceResource,
  ServiceResourceAccess,
  type ServiceResourceDraft,
  ServiceResourceType,
} from '@/models/orders/ServiceResource';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import { Touchable } from '@/ui/controls/Touchable';
import DialogComponent from '@/ui/dialogs/DialogComponent';
import { Icon } from '@/ui/parts/Icon';
import { RemoteImage } from '@/ui/parts/RemoteImage';
import Section from '@/ui/parts/Section';
import PickerSelectorComponent from '@/ui/sheets/PickerSelectorComponent/PickerSelectorComponent';
import PictureSheet from '@/ui/sheets/PictureSheet';
import ServiceResourceEditor from './ServiceResourceEditor';

const texts = textsOf(serviceRecords);

interface PhotosProps {
  serviceId: number;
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

const photoKinds = (): Record<string, string> => ({
  [ServiceResourceType.BEFORE]: texts.service_photo_before,
  [ServiceResourceType.AFTER]: texts.service_photo_after,
  [ServiceResourceType.NONE]: texts.service_photo_none,
});

const client = () => ConnectionManager.getInstance(OrderStatesApi, FilesApi);
const me = () => ApplicationManager.getInstance().getUser()?.id ?? null;

/** What was photographed in this appointment, and in earlier ones of the same customer. */
class ServicePhotoSection extends ManagedComponent<PhotosProps, State> {
  override state: State = { current: [], history: [], contents: {} };
  private picker = React.createRef<InstanceType<typeof PickerSelectorComponent>>();
  private editor = React.createRef<InstanceType<typeof ServiceResourceEditor>>();
  private viewer = React.createRef<InstanceType<typeof PictureSheet>>();
  private dialog = React.createRef<InstanceType<typeof DialogComponent>>();

  override componentDidMount() {
    this.reload();
  }
  override componentDidUpdate({ serviceId, customerId }: PhotosProps) {
    if (serviceId !== this.props.serviceId || customerId !== this.props.customerId) this.reload();
  }

  /** The page does without them when they cannot be read. */
  reload = async () => {
    const { serviceId } = this.props;
    const isCurrent = this.turn('photos');
    try {
      const [current, history] = await Promise.all([
        client().retrieveServiceResources(me(), serviceId),
        client().retrieveServiceResourceHistory(me(), serviceId),
      ]);
      if (!isCurrent()) return;
      this.setState({ current, history });
      for (const { resourceUrl } of [...current, ...history]) if (resourceUrl) this.read(resourceUrl);
    } catch (failure) {
      error('ServicePhotoSection/reload', failure);
    }
  };

  private read(address: string) {
    if (this.state.contents[address]) return;
    client()
      .readFile(address)
      .then(content => this.setState(({ contents }) => ({ contents: { ...contents, [address]: content } })))
      .catch(failure => error('ServicePhotoSection/read', failure));
  }

  // What people do -------------------------------------------------------------------------------------------------------

  handleOnPressAdd = () => this.picker.current?.present();

  private handleOnPicked = (file: Upload) =>
    this.editor.current?.present(
      { title: texts.service_photo_add, picture: file.uri, draft: emptyServiceResourceDraft() },
      answer => 'draft' in answer && this.save(() => this.create(file, answer.draft)),
    );

  private create = (file: Upload, draft: ServiceResourceDraft) =>
    client().createServiceResource(me(), this.props.serviceId, file, draft);

  private open(photo: ServiceResource) {
    const picture = this.state.contents[photo.resourceUrl ?? ''] ?? null;
    if (!this.props.canEdit || photo.serviceId !== this.props.serviceId) {
      if (picture) this.viewer.current?.present({ title: texts.service_photo_edit, pictures: [picture], at: 0 });
      return;
    }
    this.editor.current?.present(
      { title: texts.service_photo_edit, picture, draft: photo.draft(), allowDelete: true },
      answer =>
        this.save(() =>
          'draft' in answer
            ? client().updateServiceResource(me(), this.props.serviceId, photo.id, answer.draft)
            : client().deleteServiceResourceWall(me(), photo.businessId, photo.id),
        ),
    );
  }

  private async save(work: () => Promise<unknown>) {
    try {
      await work();
    } catch (failure) {
      error('ServicePhotoSection/save', failure);
      this.dialog.current?.present({ title: connectionErrorTitle(failure) });
    }
    this.reload();
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  renderTile = (photo: ServiceResource) => {
    const { type, access, note, resourceUrl, id } = photo;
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

  override render() {
    const { canEdit, testIDPrefix } = this.props;
    const { current, history } = this.state;
    return (
      <>
        <DialogComponent ref={this.dialog} />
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
