/*
 * Runs a conversation with the assistant as a growing list of items. A sent question is appended
 * at once and then goes to the assistance service; the reply is turned into an Answer and appended
 * as an item of its own. The list and the loading flag live in the state of this screen, and a
 * request may change them after its await only while its isCurrent check still holds.
 */
import { Text, View } from 'react-native';
import { AssistanceApi } from '@/api/assistance';
import { ConnectionManager } from '@/api/ConnectionManager';
import { formatDateHour } from '@/foundation/format/dates';
import { isNotConnected } from '@/foundation/logs/ServerError';
import { assistant } from '@/foundation/texts/assistant';
import { textsOf } from '@/foundation/texts/Localization';
import { newUuid } from '@/foundation/uuid';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ChatBoard from '@/ui/lists/ChatBoard';
import HelpMessageComponent from '@/ui/parts/HelpMessageComponent';
import AssistantAnswerComponent from './AssistantAnswerComponent';
import AssistantLoadingComponent from './AssistantLoadingComponent';
import styles from './AssistantRows.styles';
import AssistantTextComponent from './AssistantTextComponent';
import { type Answer, isEmpty, readAnswer } from './answer';

const texts = textsOf(assistant);

/** A question, or an answer to one. */
interface Item {
  /**
   * Made anew for every item and used as its React key, so the same question asked twice gives two
   * separate rows.
   */
  id: string;
  at: Date;
  /**
   * An item is added with either a question or an answer. The presence of a question decides the
   * row's style and testID.
   */
  question?: string;
  answer?: Answer;
}

/** Somebody asks about her business in her own words. Nothing of it is kept. */
class AssistantChatView extends ScreenComponent<ScreenProps, { data: Item[]; loading: boolean }> {
  override state = { data: [] as Item[], loading: false };

  handleAddTextMessage = (question: string) => {
    this.add({ question });
    this.ask(question);
  };

  /**
   * Uses the updater form of setState, which appends to the latest list. Answers arrive long after
   * their question, and a list read earlier could lose items added in between.
   */
  private add(said: Pick<Item, 'question' | 'answer'>) {
    this.setState(({ data }) => ({ data: [...data, { id: newUuid(), at: new Date(), ...said }] }));
  }

  private async ask(question: string) {
    const application = ApplicationManager.getInstance();
    // Taken before the request leaves, then asked before each change that follows the await, so an
    // outdated reply is dropped.
    const isCurrent = this.turn('ask');
    this.setState({ loading: true });
    try {
      const context = { language: application.getLanguage() };
      // Either id may be undefined, and the request is made all the same.
      const [user, business] = [application.getUser()?.id, application.getBusiness()?.id];
      const body = await ConnectionManager.getInstance(AssistanceApi).assistantRequest(
        user,
        business,
        context,
        question,
      );
      const answer = readAnswer(body);
      // An empty answer is replaced by one with the status 'empty' and a fixed text, so the
      // question doesn't stand there without a visible reply.
      if (isCurrent())
        this.add({
          answer: isEmpty(answer) ? readAnswer({ status: 'empty', text: texts.assistant_no_answer }) : answer,
        });
    } catch (failure) {
      if (isCurrent()) this.explain(failure, question);
    }
    // Reached after success and failure alike, because the catch doesn't rethrow. A request that
    // is no longer current leaves the flag to the one that is.
    if (isCurrent()) this.setState({ loading: false });
  }

  /** Where no service is connected, another try would change nothing. */
  private explain(failure: unknown, question: string) {
    // The retry calls ask directly and not handleAddTextMessage, as the question is already in the
    // list and would otherwise appear twice.
    if (!isNotConnected(failure)) return this.offerRetry('AssistantChatView/ask', failure, () => this.ask(question));
    const [title, text] = [texts.assistant_not_connected, texts.assistant_not_connected_text];
    // Goes through readAnswer like a reply from the service, so it has the same shape. Its title
    // makes it a card, and its status gives that card the refusal bar.
    this.add({ answer: readAnswer({ status: 'refusal', title, text }) });
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderItem = ({ id, at, question, answer }: Item) => (
    <View
      key={id}
      style={[this.styles.item, question ? this.styles.item_own : this.styles.item_wide]}
      testID={question ? 'assistant-chat-question' : 'assistant-chat-answer'}
    >
      <Text style={this.styles.time}>{formatDateHour(at)}</Text>
      {question && <AssistantTextComponent text={question} self />}
      {answer && <AssistantAnswerComponent answer={answer} />}
    </View>
  );

  override render() {
    const { data, loading } = this.state;
    return this.frame(
      { title: texts.assistant_title, back: true, testIDPrefix: 'assistant-chat', backTestID: 'assistant-chat-back' },
      <ChatBoard
        greeting={
          !data.length && (
            <HelpMessageComponent
              icon="creation"
              title={texts.assistant_greeting}
              subtitle={texts.assistant_greeting_text}
            />
          )
        }
        enabled
        busy={loading}
        placeholder={texts.assistant_placeholder}
        sendLabel={texts.assistant_send}
        onSend={this.handleAddTextMessage}
        testID="assistant-chat"
      >
        {data.map(this.renderItem)}
        {loading && <AssistantLoadingComponent />}
      </ChatBoard>,
    );
  }
}

export default withAppearance(AssistantChatView, styles);
