import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import styles from './Specimen.styles';

interface SpecimenProps {
  /** The component's name, and the state it is in. */
  name: string;
  /** From edge to edge, as bars and full-width rows stand on a screen. */
  wide?: boolean;
  children: ReactNode;
}

/** One component in one state, with its name above it. */
class Specimen extends BaseComponent<SpecimenProps> {
  override render() {
    const { name, wide, children } = this.props;
    return (
      <View style={this.styles.container}>
        <Text style={this.styles.name_text}>{name}</Text>
        <View style={[this.styles.stage, wide && this.styles.stage_wide]}>{children}</View>
      </View>
    );
  }
}

export default withAppearance(Specimen, styles);
