/*
 * Asks for a Dominican tax number, looks up the company behind it and answers with that company
 * and a tax receipt type. Opening the sheet resets its state, and a number handed in is looked up
 * at once. What the lookup writes into the state decides the rest of the screen: a company shows
 * its facts and the button that answers, a problem shows its text, and without a company the
 * button starts a lookup. Editing the number drops both company and problem, so the button goes
 * back to looking.
 */
import React from 'react';
import { ScrollView, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { FiscalRecordsApi } from '@/api/fiscalRecords';
import { error } from '@/foundation/logs/errors';
import { connectionErrorReason } from '@/foundation/logs/errorTitles';
import { isNotFound } from '@/foundation/logs/ServerError';
import { session } from '@/foundation/session';
import { customerRecords } from '@/foundation/texts/customers/customerRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { ncf } from '@/foundation/texts/ncf';
import type { DgiiRncCompany } from '@/models/fiscal/DgiiRncCompany';
import { TaxReceiptType } from '@/models/fiscal/values';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import ActionBar from '@/ui/controls/ActionBar';
import ChoiceField from '@/ui/controls/ChoiceField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import HeaderComponent from '@/ui/headers/HeaderComponent';
import FactRow from '@/ui/lists/FactRow';
import EmptySectionComponent from '@/ui/parts/EmptySectionComponent';
import Section from '@/ui/parts/Section';
import { explained } from './taxReceiptRefusals';
import { receiptChoices } from './taxReceiptTypes';

const texts = textsOf(customerRecords, ncf);

export interface FoundTaxpayer {
  company: DgiiRncCompany;
  taxReceiptType: TaxReceiptType;
}

interface State {
  taxNumber: string;
  company: DgiiRncCompany | null;
  taxReceiptType: TaxReceiptType;
  isLooking: boolean;
  problem: string | null;
}

/** Finds a Dominican taxpayer by number, so that nobody has to type the rest. */
class DgiiRncSearchSelectorComponent extends AnswerSheet<object, string | null, FoundTaxpayer, State> {
  /**
   * DO_01 is the preselected receipt type. It is set again by opened(), but not when the number is
   * edited: a type chosen for one company stays chosen for the next one looked up in the same
   * sheet.
   */
  override state: State = {
    taxNumber: '',
    company: null,
    taxReceiptType: TaxReceiptType.DO_01,
    isLooking: false,
    problem: null,
  };
  private field = React.createRef<InstanceType<typeof TextInputComponent>>();

  /**
   * The lookup waits for the setState callback because handleOnPressLook reads taxNumber and
   * isLooking from the state. Started earlier, it could read the number of the previous opening,
   * or return at once because isLooking was still true. With null or an empty taxId nothing is
   * looked up and the field starts empty.
   */
  protected override opened(taxId: string | null) {
    const afresh = { company: null, taxReceiptType: TaxReceiptType.DO_01, isLooking: false, problem: null };
    // A number that was typed before need not be confirmed here.
    this.setState({ taxNumber: taxId ?? '', ...afresh }, () => taxId && this.handleOnPressLook());
  }

  protected override look() {
    return { snapPoints: ['100%' as const], label: texts.ncf_search, testID: 'rnc-search' };
  }

  handleOnPressLook = async () => {
    const owner = session().getOwner();
    const { taxNumber, isLooking } = this.state;
    // The comparison with false is deliberate: while the field is not mounted the expression gives
    // undefined, and the lookup that opened() starts goes on. A mounted field with an invalid
    // number stops it, as do a missing owner and a lookup still running.
    if (!owner || isLooking || this.field.current?.isValid() === false) return;
    // Taken before the first await, so that what comes back late can be told from the current
    // lookup; each setState after the request asks isCurrent() first.
    const isCurrent = this.turn('look');
    this.setState({ isLooking: true, problem: null });
    try {
      const api = ConnectionManager.getInstance(FiscalRecordsApi);
      // The number goes out without punctuation and spaces: '1-23-45678-9' becomes '123456789'.
      // Letters, digits and underscores stay, since \W does not match them.
      const company = await explained(
        api.retrieveDgiiCompany(owner.userId, owner.businessId, taxNumber.replace(/\W/g, '')),
      );
      if (isCurrent()) this.setState({ company });
    } catch (failure) {
      // A number nobody has is an ordinary answer: it gets its own text and is not logged. Any
      // other failure is logged, even when the lookup is no longer current, and shown with its
      // connection reason.
      const isUnknown = isNotFound(failure);
      if (!isUnknown) error('DgiiRncSearchSelectorComponent/handleOnPressLook', failure);
      if (isCurrent()) this.setState({ problem: isUnknown ? texts.ncf_search_none : connectionErrorReason(failure) });
    }
    // Stands after the try, so success and failure both end the loading state. A lookup that is no
    // longer current leaves the flag alone, because by then it may belong to another one.
    if (isCurrent()) this.setState({ isLooking: false });
  };

  private renderFound({ rnc, legalName, economicActivity, status }: DgiiRncCompany) {
    // Pairs of label and value in the order they are shown. A null value gives no row, and the
    // label serves as the React key, so the labels have to differ from each other.
    const facts: [string, string | null][] = [
      [texts.ncf_search_name, legalName],
      [texts.ncf_search_number, rnc],
      [texts.ncf_search_activity, economicActivity],
      [texts.ncf_search_status, status],
    ];
    return (
      <>
        <Section title={this.state.company?.getDisplayName()}>
          {facts.map(([label, value]) => value && <FactRow key={label} label={label} value={value} />)}
        </Section>
        <Section fields>
          <ChoiceField
            value={this.state.taxReceiptType}
            onChange={taxReceiptType => this.setState({ taxReceiptType })}
            options={receiptChoices()}
            placeholder={texts.customer_tax_receipt}
            testID="rnc-search-receipt"
          />
        </Section>
      </>
    );
  }

  protected override content() {
    const { taxNumber, company, taxReceiptType, isLooking, problem } = this.state;
    return (
      <View style={this.theme.flex_1}>
        <HeaderComponent title={texts.ncf_search} close onPressClose={this.dismiss} backTestID="rnc-search-close" />
        <ScrollView
          style={this.theme.flex_1}
          contentContainerStyle={this.theme.tablet_center}
          keyboardShouldPersistTaps="handled"
        >
          <Section fields>
            <TextInputComponent
              ref={this.field}
              value={taxNumber}
              onChangeText={text => this.setState({ taxNumber: text, company: null, problem: null })}
              onSubmitEditing={this.handleOnPressLook}
              placeholder={texts.ncf_search_number}
              keyboardType="number-pad"
              autoFocus
              required
              testID="rnc-search-number"
            />
          </Section>
          {problem && <EmptySectionComponent icon="account-question-outline" title={problem} />}
          {company && this.renderFound(company)}
        </ScrollView>
        <ActionBar
          main={
            company
              ? {
                  title: texts.ncf_search_use,
                  // Takes company and type from the same render, so the answer is what the person
                  // sees when pressing.
                  onPress: () => this.answer({ company, taxReceiptType }),
                  testID: 'rnc-search-use',
                }
              : {
                  title: texts.ncf_search_look,
                  onPress: this.handleOnPressLook,
                  loading: isLooking,
                  testID: 'rnc-search-look',
                }
          }
        />
      </View>
    );
  }
}

export default withAppearance(DgiiRncSearchSelectorComponent);
