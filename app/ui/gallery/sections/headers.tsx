import { themeColors } from '@/foundation/palette';
import { isLiteFocus } from '@/ui/base/LitePalette';
import { Touchable } from '@/ui/controls/Touchable';
import HeaderComponent from '@/ui/headers/HeaderComponent';
import { Icon } from '@/ui/parts/Icon';
import Specimen from '../Specimen';

const nothing = () => {};
const navigation = { goBack: nothing };

const add = () => (
  <Touchable style={{ width: 44, height: 44, alignItems: 'center', justifyContent: 'center' }} accessibilityLabel="Add">
    <Icon name="plus" color={themeColors.primaryAccent} size={28} />
  </Touchable>
);

export const headers = () => {
  const lite = isLiteFocus();
  return (
    <>
      <Specimen name="HeaderComponent, back" wide>
        <HeaderComponent title="Customers" back navigation={navigation} rightButton={add} lite={lite} />
      </Specimen>
      <Specimen name="HeaderComponent, a title too long for the middle" wide>
        <HeaderComponent
          title="Appointments of the coming week at the shop"
          back
          navigation={navigation}
          rightButton={add}
          lite={lite}
        />
      </Specimen>
      <Specimen name="HeaderComponent, close" wide>
        <HeaderComponent title="New customer" close onPressClose={nothing} lite={lite} />
      </Specimen>
      <Specimen name="HeaderComponent with buttons" wide>
        <HeaderComponent title="Orders" back buttons showAvatar navigation={navigation} lite={lite} />
        <HeaderComponent title="Transactions today" back buttons showAvatar navigation={navigation} lite={lite} />
      </Specimen>
      <Specimen name="HeaderComponent with a search" wide>
        <HeaderComponent title="Sale" back fillSearch navigation={navigation} rightButton={add} lite={lite} />
      </Specimen>
      <Specimen name="HeaderComponent, simple: a title, a logo" wide>
        <HeaderComponent title="Settings" lite={lite} />
        <HeaderComponent logo="tandrel" buttons navigation={navigation} lite={lite} />
      </Specimen>
      <Specimen name="HeaderComponent, user" wide>
        <HeaderComponent user navigation={navigation} lite={lite} />
      </Specimen>
    </>
  );
};
