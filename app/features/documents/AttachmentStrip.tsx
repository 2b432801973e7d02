/*
 * Shows the files of a document as a row of tiles. The contents are read once the strip is mounted
 * and again when it gets another list, and are kept in state under their address. What was read
 * decides both how a tile looks and what a press does: pictures open together in the sheet, other
 * files go to the system by their address. Until its content has arrived, a file counts as no
 * picture.
 */
import React from 'react';
import { Linking, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { FilesApi } from '@/api/files';
import { error } from '@/foundation/logs/errors';
import type { Palette } from '@/foundation/palette';
import { texts } from '@/foundation/texts/Localization';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import { Touchable } from '@/ui/controls/Touchable';
import { HorizontalStrip } from '@/ui/lists/HorizontalStrip';
import { Icon } from '@/ui/parts/Icon';
import { RemoteImage } from '@/ui/parts/RemoteImage';
import PictureSheet from '@/ui/sheets/PictureSheet';

interface Attached {
  /**
   * Without an id the tile has no remove button, as `onRemove` needs one to name the file.
   */
  id: number | null;
  resourceUrl: string | null;
}

interface AttachmentStripProps {
  attachments: readonly Attached[];
  /** Of the pictures when they fill the screen. */
  title: string;
  /** For whoever may take one away. */
  onRemove?: (id: number) => void;
  testID: string;
}

const SIZE = 96;

const styles = (colors: Palette) => ({
  strip: { height: SIZE, marginVertical: 12 },
  content: { gap: 8, paddingHorizontal: 24 },
  picture: {
    width: SIZE,
    height: SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    backgroundColor: colors.primaryContent,
    borderWidth: 1,
    borderColor: colors.borderContent,
    borderRadius: 8,
  },
  remove: {
    position: 'absolute',
    top: 4,
    right: 4,
    width: 28,
    height: 28,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.secondaryContent,
    borderRadius: 14,
  },
});

/**
 * Content that begins with "data:" must go on with "image/": "data:image/png…" is a picture,
 * "data:application/pdf…" is not. Content without a "data:" prefix passes as a picture, and
 * missing or empty content does not.
 */
const isPicture = (content: string | undefined) => !!content && !/^data:(?!image[/])/.test(content);

/** Files that were sent along with a document. Pictures open here, anything else in the program made for it. */
class AttachmentStrip extends ManagedComponent<AttachmentStripProps, { contents: Record<string, string> }> {
  override state = { contents: {} as Record<string, string> };
  private pictures = React.createRef<InstanceType<typeof PictureSheet>>();

  override componentDidMount() {
    this.read();
  }
  /**
   * The lists are compared by identity. A new array with the same files costs little, since `read`
   * skips what it already has, but a file pushed into the old array would go unnoticed.
   */
  override componentDidUpdate({ attachments }: AttachmentStripProps) {
    if (attachments !== this.props.attachments) this.read();
  }

  /**
   * An entry without an address becomes an empty array, which `flatMap` flattens away.
   */
  private get addresses() {
    return this.props.attachments.flatMap(({ resourceUrl }) => resourceUrl ?? []);
  }

  /**
   * The reads run side by side and finish in any order, so each one adds its content to the latest
   * state instead of to a copy taken at the start. A failed read is logged and leaves no entry, so
   * the next call tries that address again.
   */
  private read() {
    for (const address of this.addresses)
      if (!this.state.contents[address])
        ConnectionManager.getInstance(FilesApi)
          .readFile(address)
          .then(content => this.setState(({ contents }) => ({ contents: { ...contents, [address]: content } })))
          .catch(failure => error('AttachmentStrip/read', failure));
  }

  private open(address: string) {
    const { contents } = this.state;
    // The position is counted among the pictures alone. With a picture, a PDF and another picture,
    // pressing the third tile gives two pictures and `at` 1, not 2.
    const shown = this.addresses.filter(one => isPicture(contents[one]));
    if (!shown.includes(address)) return void Linking.openURL(address);
    this.pictures.current?.present({
      title: this.props.title,
      pictures: shown.map(one => contents[one]),
      at: shown.indexOf(address),
    });
  }

  override render() {
    const { attachments, title, onRemove, testID } = this.props;
    const { contents } = this.state;
    // Entries without an address get no tile, and the numbers in the labels count only the tiles
    // that are drawn.
    const shown = attachments.filter(({ resourceUrl }) => resourceUrl);
    return (
      <View>
        <HorizontalStrip style={this.styles.strip} contentStyle={this.styles.content}>
          {shown.map(({ id, resourceUrl }, place) => (
            <View key={resourceUrl}>
              <Touchable
                style={this.styles.picture}
                onPress={() => this.open(resourceUrl!)}
                accessibilityLabel={`${title} ${place + 1}`}
                testID={testID}
              >
                <RemoteImage address={isPicture(contents[resourceUrl!]) ? contents[resourceUrl!] : null}>
                  <Icon name="file-document-outline" size={32} color={this.colors.iconMuted} />
                </RemoteImage>
              </Touchable>
              {onRemove && id && (
                <Touchable
                  style={this.styles.remove}
                  hitSlop={8}
                  onPress={() => onRemove(id)}
                  accessibilityLabel={`${texts.word_delete}: ${title} ${place + 1}`}
                  testID={`${testID}-remove`}
                >
                  <Icon name="close" size={18} color={this.colors.iconSecondary} />
                </Touchable>
              )}
            </View>
          ))}
        </HorizontalStrip>
        <PictureSheet ref={this.pictures} testID={`${testID}-viewer`} />
      </View>
    );
  }
}

export default withAppearance(AttachmentStrip, styles);
