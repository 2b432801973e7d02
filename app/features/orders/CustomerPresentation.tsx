import { ScrollView, Text, View } from 'react-native';
import { type EventPayload, EventType } from '@/foundation/EventManager';
import { formatAmount } from '@/foundation/format/money';
import { error } from '@/foundation/logs/errors';
import type { Palette } from '@/foundation/palette';
import type { User } from '@/models/accounts/User';
import { toAmount } from '@/models/amounts';
import type { Business } from '@/models/business/Business';
import type { Order } from '@/models/orders/Order';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import AppearanceProvider from '@/ui/base/AppearanceContext';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import { getLogo } from '@/ui/parts/logos/getLogo';
import ResourceImageComponent from '@/ui/parts/ResourceImageComponent';
import { ResourceResizeType, type ResourceSource } from '@/ui/parts/ResourceResizeType';
import { countLines } from './countLines';
import OrderProductSimpleComponent from './OrderProductSimpleComponent';

interface State {
  order: Order | null;
  business: Business | null;
  user: User | null;
}

const styles = (colors: Palette) => ({
  centred: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 24,
    backgroundColor: colors.primaryBackground,
  },
  picture: { width: 90, height: 90, borderWidth: 1, borderColor: colors.primaryContent, borderRadius: 45 },
  name: { fontFamily: FontFamily.special_bold, fontSize: 18, color: colors.primaryText },
  order: { flex: 1, backgroundColor: colors.primaryBackground },
  top: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    padding: 24,
    borderBottomWidth: 1,
    borderBottomColor: colors.borderContent,
  },
  due: {
    alignSelf: 'center',
    marginVertical: 24,
    paddingHorizontal: 32,
    paddingVertical: 12,
    backgroundColor: colors.positiveDark,
    borderRadius: 40,
  },
  due_text: { fontFamily: FontFamily.special_bold, fontSize: 30, color: colors.textOnDark },
  count: { paddingHorizontal: 24, fontFamily: FontFamily.regular, fontSize: 16, color: colors.secondaryText },
});

/** What was shown last. The host may take the screen away and bring it back in the middle of a sale. */
let lastOrder: Order | null = null;

const linesOf = ({ services, products }: Order) => [
  ...(services ?? []).flatMap(({ serviceItems }) => serviceItems ?? []),
  ...(products ?? []),
];

/** Everything that can be seen of an order: it is told at every change, mostly of something else. */
const keyOf = (order: Order | null) =>
  order &&
  JSON.stringify([
    [order.id, order.total, order.paid, order.currency],
    order.services?.map(({ id, reference, total, status }) => [id, reference, total, status]),
    order.products?.map(({ id, name, price, quantity }) => [id, name, price, quantity]),
  ]);

/** The screen that faces the customer: what she is buying and has to pay, else who serves her. Nothing can be pressed. */
class CustomerPresentation extends ManagedComponent<object, State> {
  override state: State = { order: null, business: null, user: null };
  private shownKey: string | null = null;

  override componentDidMount() {
    this.handleOnOrderChanged({ order: lastOrder });
    this.listen(EventType.ORDER_INTERACTION_CHANGED, this.handleOnOrderChanged);
  }

  handleOnOrderChanged = (payload: EventPayload<'ORDER_INTERACTION_CHANGED'>) => {
    lastOrder = payload?.order ?? null;
    const app = ApplicationManager.getInstance();
    const [order, business, user] = [lastOrder, app.getBusiness(), app.getUser()];
    const key = keyOf(order);
    if (key === this.shownKey && business === this.state.business && user === this.state.user) return;
    this.shownKey = key;
    this.setState({ order, business, user });
  };

  private renderLogo(width: number, height: number) {
    const Logo = getLogo(this.colors);
    return Logo && <Logo width={width} height={height} />;
  }

  private renderParty(name: string, picture: ResourceSource) {
    return (
      <View style={this.styles.centred}>
        <ResourceImageComponent
          source={picture}
          resourceSizeType={ResourceResizeType.MEDIUM}
          style={this.styles.picture}
        />
        <Text style={this.styles.name}>{name}</Text>
        {this.renderLogo(150, 80)}
      </View>
    );
  }

  private renderOrder(order: Order, name: string) {
    const due = Math.max(0, toAmount(order.total) - toAmount(order.paid));
    return (
      <View style={this.styles.order}>
        <View style={this.styles.top}>
          <Text style={this.styles.name}>{name}</Text>
          {this.renderLogo(100, 40)}
        </View>
        <ScrollView showsVerticalScrollIndicator={false}>
          <View style={this.styles.due}>
            <Text style={this.styles.due_text}>{formatAmount(order.currency, due)}</Text>
          </View>
          <Text style={this.styles.count}>{countLines(order)}</Text>
          {linesOf(order).map((line, place) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a new line has nothing yet by which to tell it
            <OrderProductSimpleComponent key={place} line={line as never} currency={order.currency} />
          ))}
        </ScrollView>
      </View>
    );
  }

  override render() {
    const { order, business, user } = this.state;
    const name = business?.name ?? user?.getDisplayName() ?? '';
    try {
      if (ApplicationManager.getInstance().isApplicationModeProfessional()) {
        if (order && order.getServiceCount() + order.getProductsCount() > 0) return this.renderOrder(order, name);
        if (business || user) return this.renderParty(name, (business ?? user)!.getImage());
      }
    } catch (failure) {
      error('CustomerPresentation/render', failure);
    }
    return <View style={this.styles.centred}>{this.renderLogo(220, 220)}</View>;
  }
}

const Dressed = withAppearance(CustomerPresentation, styles);

export default () => (
  <AppearanceProvider>
    <Dressed />
  </AppearanceProvider>
);
