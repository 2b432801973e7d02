import React, { Fragment, type ReactNode } from 'react';
import { RefreshControl, ScrollView, View } from 'react-native';
import type { EventType } from '@/foundation/EventManager';
import { type Owner, session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { page } from '@/foundation/texts/page';
import { isLiteFocus } from '../base/LitePalette';
import { ScreenComponent, type ScreenProps } from '../base/ScreenComponent';
import FloatingButton, { FLOATING_SPACE } from '../controls/FloatingButton';
import IconButton from '../controls/IconButton';
import { LoadingStatus } from '../dialogs/ContainerLoadingComponent';
import type { HeaderProps } from '../headers/HeaderComponent';
import InfoCardComponent from '../parts/InfoCardComponent';
import TwoColumns, { InPane } from '../parts/TwoColumns';
import ActionSheet, { type Action } from './ActionSheet';

const texts = textsOf(page);

export interface OverviewAbout {
  /** The class, for reports. */
  name: string;
  title: string;
  /** Before the role in each test identifier. */
  testID: string;
  /** Tells that what is shown has changed. */
  event?: EventType;
}

/** One part of an overview. A phone shows them one below the other, in the order of their list. */
export interface OverviewSection {
  body: ReactNode;
  /** On sideways tablets it stands left of the others, as what tells what a thing is. */
  side?: boolean;
  /** On sideways tablets it takes the whole width, above the columns. */
  across?: boolean;
}

interface OverviewState<Data> {
  /** None before the first answer. */
  data: Data | null;
  refreshing: boolean;
  /** There was no first answer. */
  missing: boolean;
}

/** One answer, many sections: figures, charts, rankings, or all about one record. */
export abstract class Overview<
  Data,
  P extends ScreenProps = ScreenProps,
  Extra extends object = {},
> extends ScreenComponent<P, OverviewState<Data> & Extra> {
  override state = { data: this.begin(), refreshing: false, missing: false, ...this.extra() } as OverviewState<Data> &
    Extra;
  private scroller = React.createRef<ScrollView>();
  private menuSheet = React.createRef<InstanceType<typeof ActionSheet>>();
  /** How many answers are on their way. */
  protected awaited = 0;

  abstract about(): OverviewAbout;
  abstract fetch(owner: Owner): Promise<Data>;
  abstract sections(data: Data): OverviewSection[];
  /** What is known before the server has answered. */
  protected begin(): Data | null {
    return null;
  }
  /** Nobody has to be signed in where a screen answers with somebody in any case. */
  protected getOwner(): Owner | null {
    return session().getOwner();
  }
  /** Chooses the period, the account or whatever else the figures depend on; it stays while the page moves. */
  protected tools?(): ReactNode;
  /** A tab has none. */
  protected hasWayBack() {
    return this.props.navigation.canGoBack();
  }
  /** Both columns of a sideways tablet take half of its width. */
  protected equalColumns() {
    return false;
  }
  /** The main act, as a round button in the corner. */
  protected floating(_data: Data): { title: string; icon?: string; onPress: () => void } | null {
    return null;
  }
  /** Further buttons of the header bar. */
  protected buttons?(): ReactNode;
  /** What its header has besides, such as the bell. */
  protected header(): HeaderProps {
    return {};
  }
  /** What stands under the header's dots. */
  protected menu(): Action[] {
    return [];
  }
  /** State that the screen has besides. */
  protected extra() {
    return {} as Extra;
  }

  /** Resolves once the state is in force. */
  protected keep(state: Partial<OverviewState<Data>>) {
    return new Promise<void>(resolve => this.setState(state as OverviewState<Data> & Extra, resolve));
  }

  override componentDidMount() {
    const { event } = this.about();
    if (!this.getOwner()) return this.props.navigation.goBack();
    if (event) this.listen(event, payload => this.changed(payload));
    this.loadData();
  }

  /** What is shown has changed somewhere. */
  protected changed(_payload: unknown) {
    this.loadData(true);
  }

  /** Changes what the figures depend on, and asks for them anew. Old ones never stand under a new choice. */
  protected choose(change: Partial<Extra>) {
    this.setState(change as OverviewState<Data> & Extra, async () => {
      await this.loadData(false);
      if (this.state.missing) this.keep({ data: null });
    });
  }

  protected async loadData(quiet = this.state.data !== null) {
    const owner = this.getOwner();
    if (!owner) return;
    this.keep({ missing: false });
    const ask = () => this.fetch(owner);
    this.awaited++;
    const answered = await this.load(`${this.about().name}/loadData`, ask, data => this.keep({ data }), { quiet });
    this.awaited--;
    await this.keep({ refreshing: false, missing: !answered });
  }

  handleOnRefresh = () => {
    this.keep({ refreshing: true });
    this.loadData(true);
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  /** One that has nothing yet keeps its place: whatever comes there must not begin the others anew. */
  private renderBodies(sections: OverviewSection[]) {
    // biome-ignore lint/suspicious/noArrayIndexKey: a section is known by its place on the page
    return sections.map(({ body }, place) => body && <Fragment key={place}>{body}</Fragment>);
  }

  renderWide(sections: OverviewSection[]) {
    const across = sections.filter(section => section.across);
    const side = sections.filter(section => section.side && !section.across);
    const main = sections.filter(section => !section.side && !section.across);
    const columns = { side: this.renderBodies(side), main: this.renderBodies(main), equal: this.equalColumns() };
    if (!across.some(({ body }) => body))
      return <TwoColumns {...columns} onRefresh={this.handleOnRefresh} refreshing={this.state.refreshing} />;
    const parted = { borderLeftWidth: 1, borderLeftColor: this.colors.borderContent };
    return this.renderScroll(
      <InPane.Provider value={true}>
        {this.renderBodies(across)}
        <View style={this.theme.row}>
          <View style={this.theme.flex_1}>{columns.side}</View>
          <View style={[columns.equal ? this.theme.flex_1 : this.theme.flex_2, parted]}>{columns.main}</View>
        </View>
      </InPane.Provider>,
    );
  }

  /** Where news stands. */
  protected showTop() {
    this.scroller.current?.scrollTo({ y: 0 });
  }

  private renderScroll(content: ReactNode) {
    return (
      <ScrollView
        ref={this.scroller}
        style={this.theme.flex_1}
        contentContainerStyle={{ paddingBottom: FLOATING_SPACE }}
        refreshControl={<RefreshControl refreshing={this.state.refreshing} onRefresh={this.handleOnRefresh} />}
      >
        {content}
      </ScrollView>
    );
  }

  renderData(data: Data) {
    const sections = this.sections(data);
    const shown = sections.filter(({ body }) => body);
    const floating = this.floating(data);
    const hasSides = shown.some(({ side }) => side) && shown.some(({ side, across }) => !side && !across);
    const isSplit = this.wide && (hasSides || shown.some(({ across }) => across));
    return (
      <>
        {isSplit
          ? this.renderWide(sections)
          : this.renderScroll(<View style={this.theme.tablet_center}>{this.renderBodies(sections)}</View>)}
        {floating && <FloatingButton {...floating} round testID={`${this.about().testID}-add`} />}
      </>
    );
  }

  renderMissing() {
    return (
      <InfoCardComponent
        icon="cloud-off-outline"
        title={texts.page_not_loaded}
        buttonTitle={texts.word_retry}
        onPress={() => this.loadData()}
        lite={isLiteFocus()}
        buttonTestID={`${this.about().testID}-retry`}
      />
    );
  }

  renderButtons() {
    return (
      <>
        {this.buttons?.()}
        {this.menu().length > 0 && (
          <IconButton
            icon="dots-horizontal"
            label={texts.word_actions}
            onPress={() => this.menuSheet.current?.present({ actions: this.menu() })}
            testID={`${this.about().testID}-menu`}
          />
        )}
      </>
    );
  }

  override render() {
    const { title, testID } = this.about();
    const { data, missing } = this.state;
    return this.frame(
      {
        title,
        back: this.hasWayBack(),
        rightButton: () => this.renderButtons(),
        testIDPrefix: testID,
        backTestID: `${testID}-back`,
        ...this.header(),
      },
      <>
        {this.tools?.()}
        {data !== null && this.renderData(data)}
        {data === null && missing && this.renderMissing()}
        <ActionSheet ref={this.menuSheet} testID={`${testID}-menu-sheet`} />
      </>,
      data === null ? LoadingStatus.LOADING : undefined,
    );
  }
}
