import { View } from 'react-native';
import { textsOf } from '@/foundation/texts/Localization';
import { lite } from '@/foundation/texts/lites/lite';
import { search } from '@/foundation/texts/search';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import CloseButtonComponent, { CloseType } from '@/ui/controls/CloseButtonComponent';
import SearchHeaderComponent from '@/ui/headers/SearchHeaderComponent';
import styles from './PickerSearch.styles';

const texts = textsOf(lite, search);

interface PickerSearchProps {
  text: string;
  onChange: (text: string) => void;
  /** At the head of a sheet it stands beside the way out. */
  onClose?: () => void;
  fillContent?: boolean;
  lite?: boolean;
  testIDPrefix?: string;
}

/** Typing is answered while it goes on: the catalog is searched on the device. */
const DELAY_MS = 80;

/** Where a picker's catalog is searched by name. */
class PickerSearch extends BasePureComponent<PickerSearchProps> {
  override render() {
    const { text, onChange, onClose, fillContent, lite, testIDPrefix } = this.props;
    const field = (
      <SearchHeaderComponent
        style={onClose ? this.styles.header_field : [this.styles.embedded, fillContent && this.styles.filled]}
        placeholder={lite ? texts.lite_sale_search : texts.search_items_title}
        searchText={text}
        searchDelay={DELAY_MS}
        onChangeText={onChange}
        lite={lite}
        outlined={lite}
        testIDPrefix={testIDPrefix && `${testIDPrefix}-search`}
      />
    );
    if (!onClose) return field;
    return (
      <View style={this.styles.header}>
        {field}
        <CloseButtonComponent type={CloseType.CLOSE} style={this.styles.close} onPress={onClose} />
      </View>
    );
  }
}

export default withAppearance(PickerSearch, styles);
