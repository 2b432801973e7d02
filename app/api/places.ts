/*
 * Turns typed text, coordinates or a place identifier into suggestions and addresses, and two
 * points into a driving route. The lookups run through `find`, which asks, checks and unwraps the
 * answer; `findAddress` then builds an Address from the first result. Directions are asked and
 * answered in another shape, so requestDirection posts for itself. Failed requests leave both ways
 * as whatever `buildException` makes of them.
 */
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { Address } from '@/models/places/Address';
import { Location } from '@/models/places/Location';
import { ApiCore } from './core/ApiCore';
import { buildException } from './core/failures';

/** A place as people name it; whoever has only an address leaves the identifier out. */
export interface PlaceDescriptor {
  description: string;
  placeId: string | null;
  types: string[];
}

export interface Route {
  distanceMeters: number;
  durationSeconds: number;
  /** The way itself, encoded with five decimals. */
  polyline: string;
}

type Field = 'predictions' | 'results';

/** Places, addresses and ways, from the map services outside. They learn nothing of the session. */
export class PlacesApi extends ApiCore {
  /** What a typed text may mean; a text that means nothing fails. */
  async requestAddressLookup(input: string): Promise<PlaceDescriptor[]> {
    const { URL_PLACES_AUTOCOMPLETE } = DeveloperConstants;
    const predictions = await this.find(URL_PLACES_AUTOCOMPLETE, 'predictions', {
      input,
      types: 'establishment|geocode',
    });
    return predictions.map(({ description, place_id = null, types = [] }) => ({
      description,
      placeId: place_id,
      types,
    }));
  }

  requestReverseGeocoding(location: Location) {
    // The geocoder expects latitude, a comma and longitude, so this call depends on the form that
    // Location's toString gives.
    return this.findAddress({ latlng: location.toString() });
  }

  requestAddressGeocoding({ description, placeId }: Pick<PlaceDescriptor, 'description' | 'placeId'>) {
    // A null or empty identifier falls back to the description as free text.
    return this.findAddress(placeId ? { place_id: placeId } : { address: description });
  }

  /** The way by car as the traffic is now; null where none leads. */
  async requestDirection(from: Location, to: Location): Promise<Route | null> {
    const point = ({ latitude, longitude }: Location) => ({ location: { latLng: { latitude, longitude } } });
    const question = {
      origin: point(from),
      destination: point(to),
      travelMode: 'DRIVE',
      routingPreference: 'TRAFFIC_AWARE',
      computeAlternativeRoutes: false,
      routeModifiers: { avoidTolls: false, avoidHighways: false, avoidFerries: false },
      languageCode: 'en-US',
      units: 'METRIC',
    };
    // The service sends back only the fields named in the mask. Whoever reads another one below
    // has to add it here, or it will be undefined.
    const headers = {
      'Content-Type': 'application/json',
      'X-Goog-Api-Key': DeveloperConstants.GOOGLE_DIRECTION_KEY,
      'X-Goog-FieldMask': 'routes.duration,routes.distanceMeters,routes.polyline.encodedPolyline',
    };
    try {
      const { status, data } = await this.http.post(DeveloperConstants.URL_DIRECTIONS_ENDPOINT, question, { headers });
      if (status !== 200 || !data) throw new Error(JSON.stringify(data));
      const [route] = data.routes ?? [];
      // No route is an answer, not a failure: a body of `{}` or an empty list gives null, while a
      // bad status throws.
      if (!route) return null;
      const { distanceMeters, duration, polyline } = route;
      // The duration comes as text with its unit, and parseFloat stops at the letter: '754s' gives
      // 754.
      return { distanceMeters, durationSeconds: Number.parseFloat(duration), polyline: polyline.encodedPolyline };
    } catch (failure) {
      throw buildException(failure);
    }
  }

  private async findAddress(question: Record<string, string>) {
    // The first entry can be taken unchecked because `find` throws on an empty list.
    const [found] = await this.find(DeveloperConstants.URL_GEOCODING_ENDPOINT, 'results', question);
    const point = found.geometry?.location;
    if (!point) throw buildException(new Error('location not retrieved'));
    const address = new Address();
    address.formatted = found.formatted_address;
    address.setLocation(new Location(point.lat, point.lng, 0));
    address.buildFromGoogleGeocodingComponents(found.address_components);
    return address;
  }

  private async find(url: string, field: Field, question: Record<string, string>): Promise<any[]> {
    try {
      const { status, data } = await this.http.get(url, {
        params: { key: DeveloperConstants.GOOGLE_ADDRESS_KEY, ...question },
      });
      // The service puts a status of its own into the body, so HTTP 200 alone is not enough. What
      // is thrown here passes through the catch below, like a failure of the network.
      if (status !== 200 || data?.status !== 'OK' || !data[field]?.length) throw new Error(JSON.stringify(data));
      return data[field];
    } catch (failure) {
      throw buildException(failure);
    }
  }
}
