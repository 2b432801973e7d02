import type { ReactNode } from 'react';
import { View } from 'react-native';
import { texts } from '@/foundation/texts/Localization';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import { isLiteFocus } from '../base/LitePalette';
import ButtonComponent from '../controls/ButtonComponent';
import { Touchable } from '../controls/Touchable';
import HeaderComponent from '../headers/HeaderComponent';
import SearchHeaderComponent from '../headers/SearchHeaderComponent';
import { MissingList } from '../lists/MissingList';
import type { Row } from '../lists/RowComponent';
import { RowList } from '../lists/RowList';
import { Icon } from '../parts/Icon';
import InfoCardComponent from '../parts/InfoCardComponent';
import styles from './PickerBoard.styles';
import type { PickerAbout } from './PickerSheet';

interface PickerBoardProps {
  about: PickerAbout;
  head?: ReactNode;
  /** None while they are awaited. */
  rows: Row[] | null;
  failed: boolean;
  search: string;
  chosen: number;
  onSearch: (text: string) => void;
  onRetry: () => void;
  onConfirm: () => void;
  onClose: () => void;
  onAdd?: () => void;
}

/** What a picker shows: its title, the search, the rows or why there are none, and the button of several choices. */
class PickerBoard extends BaseComponent<PickerBoardProps> {
  renderAddButton = () => (
    <Touchable
      style={this.theme.icon_button}
      accessibilityLabel={texts.word_add}
      onPress={this.props.onAdd}
      testID={`${this.props.about.testID}-add`}
    >
      <Icon name="plus" size={28} color={this.colors.primaryAccent} />
    </Touchable>
  );

  renderRows() {
    const { about, rows, failed, search, onRetry, onAdd } = this.props;
    const lite = isLiteFocus();
    if (failed || !rows) return <MissingList failed={failed} lite={lite} onRetry={onRetry} />;
    if (rows.length) {
      return <RowList rows={rows} style={this.styles.list} contentStyle={this.styles.list_content} />;
    }
    if (search) return <InfoCardComponent icon="magnify" title={texts.word_no_results} lite={lite} />;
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
    const { about, head, search, chosen, onSearch, onConfirm, onClose, onAdd } = this.props;
    const lite = isLiteFocus();
    return (
      <View style={this.styles.container}>
        <HeaderComponent
          title={about.title}
          close
          onPressClose={onClose}
          backTestID={`${about.testID}-close`}
          rightButton={onAdd && this.renderAddButton}
          lite={lite}
        />
        <SearchHeaderComponent
          searchText={search}
          searchDelay={300}
          onChangeText={onSearch}
          style={this.styles.search}
          lite={lite}
          outlined={lite}
          testIDPrefix={about.testID}
        />
        {head}
        {this.renderRows()}
        {about.several && (
          <ButtonComponent
            title={chosen ? `${texts.word_confirm} (${chosen})` : texts.word_confirm}
            onPress={onConfirm}
            style={this.styles.confirm}
            lite={lite}
            testID={`${about.testID}-confirm`}
          />
        )}
      </View>
    );
  }
}

export default withAppearance(PickerBoard, styles);
