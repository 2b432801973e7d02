/*
 * Shows the tab and, once it is pressed, a dialog with one of the registered sections. The
 * sections come from a store outside React, so one that is registered later appears in an open
 * drawer, too; whether the drawer is open and which title is chosen is state of this component. At
 * least one section must be registered before the first render, which reads the first title.
 */
import { useEffect, useRef, useState, useSyncExternalStore } from 'react';
import { Pressable, ScrollView, Text, View } from 'react-native';
import { Choice } from './Choice';
import { currentSections, watchSections } from './sections';
import { styles } from './styles';

const NAME = 'Simulated devices';

/** A slim tab at the edge, which the application leaves empty; its drawer holds one section at a time. */
export function Panel() {
  const sections = useSyncExternalStore(watchSections, currentSections);
  const [isOpen, setIsOpen] = useState(false);
  const [title, setTitle] = useState(sections[0].title);
  const drawer = useRef<View>(null);
  // The choice is kept as a title, not as a component, so a section registered anew under the same
  // title is shown in its new form. If the title is gone, the first section takes its place.
  const { component: Section } = sections.find(one => one.title === title) ?? sections[0];

  // Works only while the drawer is open: focus moves into it, which its `tabIndex` of -1 permits,
  // and Escape closes it from wherever the focus is. The cleanup takes the listener away on
  // closing and on unmounting.
  useEffect(() => {
    if (!isOpen) return;
    drawer.current?.focus();
    const onKey = ({ key }: KeyboardEvent) => key === 'Escape' && setIsOpen(false);
    window.addEventListener('keydown', onKey);
    return () => window.removeEventListener('keydown', onKey);
  }, [isOpen]);

  return (
    <View style={styles.frame} pointerEvents="box-none">
      <Pressable
        role="button"
        aria-label={NAME}
        aria-expanded={isOpen}
        testID="simulator-tab"
        style={styles.tab}
        onPress={() => setIsOpen(!isOpen)}
      >
        <Text style={styles.tabText} aria-hidden>
          {NAME}
        </Text>
      </Pressable>
      {isOpen && (
        <View ref={drawer} tabIndex={-1} role="dialog" aria-label={NAME} style={styles.drawer}>
          <View style={styles.header}>
            <View role="tablist" style={styles.tabs}>
              {sections.map(one => (
                <Choice
                  key={one.title}
                  role="tab"
                  title={one.title}
                  isChosen={one.component === Section}
                  onPress={() => setTitle(one.title)}
                />
              ))}
            </View>
            <Choice role="button" title="Close" onPress={() => setIsOpen(false)} />
          </View>
          <ScrollView contentContainerStyle={styles.section}>
            <Section />
          </ScrollView>
        </View>
      )}
    </View>
  );
}
