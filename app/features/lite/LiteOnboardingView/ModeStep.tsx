/*
 * Shows the sending modes as radio cards and writes the pressed one into the answers shared by the
 * steps. Nothing is kept here: the marked card follows said.mode, and a press only calls change,
 * so the mark moves once the parent renders again with new answers.
 */
import type { VerifactuMode } from '@/api/fiscalRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { liteOnboarding } from '@/foundation/texts/lites/liteOnboarding';
import { LitePalette } from '@/ui/base/LitePalette';
import { Icon } from '@/ui/parts/Icon';
import { Choice, Title } from './parts';
import type { StepProps } from './steps';

const texts = textsOf(liteOnboarding);

/**
 * Each mode is also built into the text keys below, so a further entry needs a title and a _text
 * string under its own name.
 */
const modes: { mode: VerifactuMode; testID: string }[] = [
  { mode: 'business', testID: 'lite-onboarding-control-3' },
  { mode: 'tandrel', testID: 'lite-onboarding-control-4' },
];

/** Under whose name the tax office gets the records. */
export const ModeStep = ({ said, change }: StepProps) => (
  <>
    <Title title={texts.lite_onboarding_mode_title} text={texts.lite_onboarding_mode_text} />
    {modes.map(({ mode, testID }) => {
      // While said.mode is still null, neither card is marked.
      const isChosen = said.mode === mode;
      return (
        <Choice
          key={mode}
          title={texts[`lite_onboarding_mode_${mode}`]}
          text={texts[`lite_onboarding_mode_${mode}_text`]}
          sign={<Icon name={isChosen ? 'radiobox-marked' : 'radiobox-blank'} color={LitePalette.icon} />}
          isChosen={isChosen}
          onPress={() => change({ mode })}
          testID={testID}
        />
      );
    })}
  </>
);
