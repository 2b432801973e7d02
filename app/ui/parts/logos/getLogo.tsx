import type { ComponentType } from 'react';
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import type { Palette } from '@/foundation/palette';
import { device } from '@/platform/device';
import { Logo } from './Logo';

type LogoDrawing = ComponentType<{ width: number; height: number }>;

const DARK_INK = '#0f172a';
const LIGHT_INK = '#ffffff';

/** The suffix names the ink: dark for light surfaces. */
const drawings: Record<string, LogoDrawing> = {
  tandrel_dark: size => <Logo {...size} name="tandrel" brand="#0078d4" ink={DARK_INK} />,
  tandrel_light: size => <Logo {...size} name="tandrel" brand="#3aa0f3" ink={LIGHT_INK} />,
  pemberlo_dark: size => <Logo {...size} name="pemberlo" brand="#0b8f7d" ink={DARK_INK} />,
  pemberlo_light: size => <Logo {...size} name="pemberlo" brand="#0aaf98" ink={LIGHT_INK} />,
};

/** The partner's build shows the partner's logo. */
const currentVariant = (application: string) => {
  if (application.includes(DeveloperConstants.BRISOLT_BUNDLE_ID)) return 'tandrel';
  return application.includes(DeveloperConstants.PEMBERLO_BUNDLE_ID) ? 'pemberlo' : 'tandrel';
};

/** The drawing for a surface of that palette, scaling to the size it is given; nothing when there is none. */
export const getLogo = (colors: { logoType?: Palette['logoType'] }, variant = 'current'): LogoDrawing | undefined => {
  const name = variant === 'current' ? currentVariant(device.profile().applicationId) : variant;
  return drawings[`${name}_${colors.logoType === 'light' ? 'dark' : 'light'}`];
};
