import type { ReactNode } from 'react';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import { isLiteFocus } from '../base/LitePalette';
import SectionActionHeaderComponent from '../headers/SectionActionHeaderComponent';
import SimpleHeaderComponent from '../headers/SimpleHeaderComponent';
import Panel from './Panel';

interface SectionProps {
  /** Without one the section begins right below the header. */
  title?: string;
  /** The section's own action, beside its title: it adds an entry, or has words or an icon of its own. */
  onPress?: () => void;
  link?: string;
  icon?: string;
  /** Holds fields, which keep their distance; else rows, with a line between them. */
  fields?: boolean;
  /** Holds something with a ground of its own, as tiles or a card. */
  bare?: boolean;
  children?: ReactNode;
  testID?: string;
}

/** What belongs together on a page, on one ground under its title. */
class Section extends BaseComponent<SectionProps> {
  override render() {
    const { title, onPress, link, icon, fields, bare, children, testID } = this.props;
    return (
      <>
        {!!title &&
          (onPress ? (
            <SectionActionHeaderComponent
              title={title}
              link={link}
              icon={icon}
              onPress={onPress}
              style={this.theme.mh24}
              testID={testID}
            />
          ) : (
            <SimpleHeaderComponent title={title} lite={isLiteFocus()} style={this.theme.mh24} />
          ))}
        {bare ? (
          children
        ) : (
          <Panel lines={!fields} fields={fields} first={!title}>
            {children}
          </Panel>
        )}
      </>
    );
  }
}

export default withAppearance(Section);
