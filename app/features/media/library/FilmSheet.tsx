/*
 * Plays one film in a sheet that fills the screen, under a bar with its title and the buttons to
 * delete and close. The caller presents it with a title, a ready source and, if deletion is
 * allowed, a callback; look() and content() both read from that one object. Playback failures are
 * logged and leave the sheet open.
 */
import { Text, View } from 'react-native';
import { error } from '@/foundation/logs/errors';
import type { Palette } from '@/foundation/palette';
import { texts } from '@/foundation/texts/Localization';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import IconButton from '@/ui/controls/IconButton';
import { FilmPlayer } from '@/ui/parts/FilmPlayer';
import type { FilmSource } from '@/ui/parts/FilmPlayerProps';
import { SheetComponent } from '@/ui/sheets/SheetComponent';

interface Film {
  title: string;
  /**
   * Has to be resolved before the sheet is presented, since content() hands it straight to the
   * player.
   */
  source: FilmSource;
  /** Asks, and takes it away. */
  onDelete?: () => void;
}

const styles = (colors: Palette) => ({
  bar: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 12 },
  title: { flex: 1, marginLeft: 12, fontFamily: FontFamily.special_bold, fontSize: 18, color: colors.primaryText },
  film: { flex: 1, marginTop: 12, backgroundColor: '#000000' },
});

/** A film as large as the screen, with the buttons that people know from their device. */
class FilmSheet extends SheetComponent<{ testID: string }, Film> {
  /**
   * The film's title doubles as the label of the sheet, so it changes with each film presented,
   * while the testID stays that of the mounted sheet.
   */
  protected override look({ title }: Film) {
    return { snapPoints: ['100%' as const], label: title, testID: this.props.testID };
  }

  protected override content({ title, source, onDelete }: Film) {
    return (
      <>
        <View style={this.styles.bar}>
          <Text style={this.styles.title} numberOfLines={1} accessibilityRole="header">
            {title}
          </Text>
          {onDelete && (
            <IconButton
              icon="trash-can-outline"
              label={texts.word_delete}
              onPress={() => {
                // Closing comes first because onDelete asks its question in a dialog of the page
                // behind, and this sheet covers the whole screen. If the question is then
                // declined, the film stays in the library but the sheet remains closed.
                this.dismiss();
                onDelete();
              }}
              testID="media-manager-delete-video"
            />
          )}
          <IconButton
            icon="close"
            label={texts.word_close}
            onPress={this.dismiss}
            testID="media-manager-close-video-viewer"
          />
        </View>
        <View style={this.styles.film}>
          <FilmPlayer source={source} onError={failure => error('MediaManagerView/videoViewer', failure)} />
        </View>
      </>
    );
  }
}

export default withAppearance(FilmSheet, styles);
