/*
 * Draws the inside of a picker from its props and keeps no state of its own: typing, retrying,
 * reaching the end, confirming and closing go back to the owner through callbacks. Header and
 * search stand above an optional head and the records. The card for an empty list is built on each
 * render and handed to the list together with the rows. A confirm bar follows where several may be
 * chosen.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { page } from '@/foundation/texts/page';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import { isLiteFocus } from '../base/LitePalette';
import ActionBar from '../controls/ActionBar';
import IconButton from '../controls/IconButton';
import HeaderComponent from '../headers/HeaderComponent';
import SearchHeaderComponent from '../headers/SearchHeaderComponent';
import type { Wait } from '../lists/Pages';
import RecordBoard from '../lists/RecordBoard';
import type { Row } from '../lists/RowComponent';
import InfoCardComponent from '../parts/InfoCardComponent';
import styles from './PickerBoard.styles';
import type { PickerAbout } from './PickerSheet';

const texts = textsOf(page);

interface PickerBoardProps {
  about: PickerAbout;
  head?: ReactNode;
  /** None while they are awaited. */
  rows: Row[] | null;
  /**
   * While this is 'search' the search field shows that it is loading; the list gets it for every
   * kind of load.
   */
  waiting: Wait | null;
  /**
   * Names the load that failed, so that the sheet's retry can repeat that same one.
   */
  missing: Wait | null;
  search: string;
  /**
   * Counts every ticked record, also those that the search hides just now.
   */
  chosen: number;
  onSearch: (text: string) => void;
  onRetry: () => void;
  onEnd: () => void;
  onConfirm: () => void;
  onClose: () => void;
  /**
   * Without it the plus in the header and the button on the empty cards both go.
   */
  onAdd?: () => void;
  onScan?: () => void;
}

/** What a picker shows: its title, the search, the rows or why there are none, and the button of several choices. */
class PickerBoard extends BaseComponent<PickerBoardProps> {
  /**
   * An arrow function, because the header gets it as a bare value and it still has to read these
   * props.
   */
  renderButtons = () => {
    const { about, onAdd, onScan } = this.props;
    return (
      <>
        {onScan && (
          <IconButton icon="qrcode-scan" label={texts.word_scan} onPress={onScan} testID={`${about.testID}-scan`} />
        )}
        {onAdd && (
          <IconButton icon="plus-circle" label={texts.word_add} accent onPress={onAdd} testID={`${about.testID}-add`} />
        )}
      </>
    );
  };

  renderNothing() {
    const { about, search, onAdd } = this.props;
    const lite = isLiteFocus();
    // The subtitle quotes the search as typed, while the button trims it: " Ann " offers to add
    // "Ann", the same text that the sheet passes on.
    if (search)
      return (
        <InfoCardComponent
          icon="magnify"
          title={texts.word_no_results}
          subtitle={fillText(texts.page_nothing_found, { text: search })}
          buttonTitle={onAdd && fillText(texts.page_add_named, { text: search.trim() })}
          onPress={onAdd}
          buttonTestID={`${about.testID}-add-named`}
          lite={lite}
        />
      );
    return (
      <InfoCardComponent
        icon={about.icon ?? 'playlist-remove'}
        title={about.empty}
        buttonTitle={onAdd && texts.word_add}
        onPress={onAdd}
        lite={lite}
      />
    );
  }

  override render() {
    // With `chosen` at 0 the confirm button has no number and is disabled only under `mustChoose`;
    // at 3 its title ends in "(3)".
    const { about, head, rows, waiting, missing, search, chosen } = this.props;
    const { onSearch, onRetry, onEnd, onConfirm, onClose, onAdd, onScan } = this.props;
    const lite = isLiteFocus();
    return (
      <View style={this.styles.container}>
        <HeaderComponent
          title={about.title}
          close
          onPressClose={onClose}
          backTestID={`${about.testID}-close`}
          rightButton={onAdd || onScan ? this.renderButtons : undefined}
          lite={lite}
        />
        <SearchHeaderComponent
          searchText={search}
          searchDelay={300}
          loading={waiting === 'search'}
          onChangeText={onSearch}
          style={this.styles.search}
          lite={lite}
          outlined={lite}
          testIDPrefix={about.testID}
        />
        {head && <View style={this.theme.tablet_center}>{head}</View>}
        <RecordBoard
          rows={rows}
          waiting={waiting}
          missing={missing}
          onRetry={onRetry}
          nothing={this.renderNothing()}
          query={search}
          onEnd={onEnd}
          testID={`${about.testID}-records`}
        />
        {about.several && (
          <ActionBar
            main={{
              title: chosen ? `${texts.word_confirm} (${chosen})` : texts.word_confirm,
              onPress: onConfirm,
              disabled: !chosen && about.mustChoose,
              testID: `${about.testID}-confirm`,
            }}
          />
        )}
      </View>
    );
  }
}

export default withAppearance(PickerBoard, styles);
