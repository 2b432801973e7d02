/*
 * Stops a screen from being removed while it holds unsaved work and asks in that screen's own
 * dialog. A confirmed discard sends the very navigation action that was stopped, so the user ends
 * up where they were heading.
 */
import { textsOf } from '@/foundation/texts/Localization';
import { page } from '@/foundation/texts/page';
import type { ScreenComponent, ScreenProps } from '../base/ScreenComponent';

const texts = textsOf(page);

/** The way back asks before it drops what somebody has done on a screen and not saved. */
export function askBeforeLeaving(screen: ScreenComponent<ScreenProps<any>, any>, hasChanges: () => boolean) {
  const { navigation } = screen.props;
  let isDiscarded = false;
  navigation.addListener('beforeRemove', event => {
    if (isDiscarded || !hasChanges()) return;
    event.preventDefault();
    screen.dialogComponent.current?.present({
      title: texts.page_leave_question,
      buttonPositiveTitle: texts.page_discard,
      buttonNegativeTitle: texts.page_keep_editing,
      buttonPositiveStyle: screen.theme.background_destructive,
      buttonPositiveOnPress: () => {
        // Must be set before the dispatch: the repeated action raises beforeRemove again, and
        // would otherwise meet the same question.
        isDiscarded = true;
        navigation.dispatch(event.data.action);
      },
    });
  });
}
