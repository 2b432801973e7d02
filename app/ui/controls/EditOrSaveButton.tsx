import { texts } from '@/foundation/texts/Localization';
import IconButton from './IconButton';

interface EditOrSaveProps {
  isEditing: boolean;
  /** With whether the page is to be edited from now on; else what was edited is saved. */
  onPress: (isEditing: boolean) => void;
  disabled?: boolean;
  testID: string;
}

/** In the header of a page that is read first: begins to edit it, then saves it. */
export const EditOrSaveButton = ({ isEditing, onPress, disabled, testID }: EditOrSaveProps) => (
  <IconButton
    icon={isEditing ? 'check' : 'pencil'}
    label={isEditing ? texts.word_save : texts.word_edit}
    accent
    disabled={disabled}
    onPress={() => onPress(!isEditing)}
    testID={testID}
  />
);
