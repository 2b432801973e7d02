import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import PersonRow from '@/ui/lists/PersonRow';
import { answer } from './demoOrders';

interface Place {
  id: number;
  name: string;
  address: string;
}
const places: Place[] = ['Café del Port', 'Harbor Bakery', 'Old Town Kiosk', 'Market Hall', 'Station'].map(
  (name, at) => ({ id: at + 1, name, address: `${12 + 7 * at} Commercial Street` }),
);

class DemoPlaceList extends RecordList<Place> {
  about() {
    return {
      name: 'DemoPlaceList',
      title: 'Locations',
      testID: 'demo-places',
      empty: 'No locations yet',
      icon: 'map-marker-outline',
      lineFrom: 82,
    };
  }
  fetch() {
    return answer(places);
  }
  row(place: Place) {
    return new PersonRow({
      id: place.id,
      name: place.name,
      text: place.address,
      placeholderIcon: 'storefront-outline',
      onPress: () => this.open(place),
    });
  }
  open(place: Place | null) {
    this.dialogComponent.current?.present({ title: place?.name ?? 'A new location' });
  }
  protected override columns() {
    return this.wide ? 2 : 1;
  }
  protected override words({ name }: Place) {
    return name;
  }
  protected override order() {
    return answer(null);
  }
}

export default withAppearance(DemoPlaceList);
