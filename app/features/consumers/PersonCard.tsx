/*
 * Draws a card of fixed size, with a picture on the left and two lines of text beside it. The
 * caller chooses the second line, while name, picture and initials are asked of the user. A press
 * hands the whole user back, so one handler can serve a row of cards.
 */
import type { Palette } from '@/foundation/palette';
import type { User } from '@/models/accounts/User';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { Touchable } from '@/ui/controls/Touchable';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import { ResourceResizeType } from '@/ui/parts/ResourceResizeType';
import { cardGround } from './cards.styles';
import TwoLines from './TwoLines';

interface PersonCardProps {
  user: User;
  /** Where she works, or what she does. */
  text: string;
  onPress: (user: User) => void;
  testID?: string;
}

/**
 * The height of 112 less the padding of 6 above and below leaves 100, which is the size of the
 * avatar, so the three numbers change together. The shared ground is spread first, so that the
 * keys after it win.
 */
const styles = (colors: Palette) => ({
  container: {
    ...cardGround(colors),
    width: 280,
    height: 112,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    padding: 6,
  },
});

/** Somebody who can be booked, among others. */
class PersonCard extends BasePureComponent<PersonCardProps> {
  override render() {
    const { user, text, onPress, testID } = this.props;
    return (
      <Touchable style={this.styles.container} onPress={() => onPress(user)} testID={testID}>
        <AvatarComponent
          size={100}
          source={user.getDisplayImage()}
          initials={user.getInitials()}
          resourceSizeType={ResourceResizeType.MEDIUM}
        />
        <TwoLines name={user.getDisplayName()} text={text} />
      </Touchable>
    );
  }
}

export default withAppearance(PersonCard, styles);
