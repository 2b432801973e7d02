import { withAppearance } from '@/ui/base/BaseComponent';
import { SettingsPanes } from './SettingsPanes';

/** All that whoever is signed in may set. */
class SettingsView extends SettingsPanes {}

export default withAppearance(SettingsView);
