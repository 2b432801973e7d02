import { act, fireEvent, render } from '@testing-library/react';
import React from 'react';
import { ItemManager } from '@/features/draft/caches/ItemManager';
import { ItemCategory } from '@/models/catalog/ItemCategory';
import { OrderProduct } from '@/models/orders/OrderProduct';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import AppearanceProvider from '@/ui/base/AppearanceContext';
import { SheetHost } from '@/ui/sheets/SheetHost';
import OrderCustomItemSelectorComponent from './OrderCustomItemSelectorComponent';

it('still knows the category of a product that goes into the catalog when its price is corrected', async () => {
  const application = ApplicationManager.getInstance();
  jest.spyOn(application, 'getOwner').mockReturnValue({ userId: null, businessId: 7 });
  jest.spyOn(application, 'hasProfessionalPermission').mockReturnValue(true);
  const catalog = { items: [], categories: [new ItemCategory().deserialize({ id: 4, name: 'Merchandise' })] };
  jest.spyOn(ItemManager.getInstance(), 'peekItemsAndCategories').mockReturnValue(catalog);
  jest.spyOn(ItemManager.getInstance(), 'getItemsAndCategories').mockResolvedValue(catalog);
  const sheet = React.createRef<InstanceType<typeof OrderCustomItemSelectorComponent>>();
  const view = render(
    <AppearanceProvider>
      <SheetHost>
        <OrderCustomItemSelectorComponent ref={sheet} navigation={{} as never} />
      </SheetHost>
    </AppearanceProvider>,
  );
  const mug = { name: 'Mug', quantity: 1, price: 12, customPricing: true, customPrice: 12 };
  const line = new OrderProduct().deserialize({ ...mug, currency: 'usd', addToInventory: true, itemCategoryId: 4 });
  const take = jest.fn();
  act(() => sheet.current!.present({ line, currency: 'usd' }, take));
  view.getByText('Merchandise');
  fireEvent.change(view.getByTestId('custom-item-price'), { target: { value: '14.00' } });
  await act(async () => fireEvent.click(view.getByTestId('custom-item-continue')));
  expect(take.mock.lastCall[0]).toMatchObject({ customPrice: 14, itemCategoryId: 4, addToInventory: true });
});
