import { Model } from '../Model';
import { Country } from './Country';
import { earthDistanceKm } from './distance';
import { Location } from './Location';

/** One part of an address as the geocoding service answers it. */
interface GeocodingComponent {
  long_name: string;
  short_name: string;
  types: string[];
}

/** Where numbers of houses stand before the street and postal codes last, and regions are written by their codes. */
const NUMBER_FIRST = ['us', 'ca', 'gb'];

export class Address extends Model {
  static override nested = { country: () => Country };

  id: number | null = null;
  firstLine: string | null = null;
  secondLine: string | null = null;
  city: string | null = null;
  state: string | null = null;
  postalCode: string | null = null;
  sublocalities: string[] | null = null;
  country: Country | null = null;
  /** The whole address in one line, as the geocoder wrote it. */
  formatted: string | null = null;
  latitude: number | null = null;
  longitude: number | null = null;
  accuracy: number | null = null;

  // As text ------------------------------------------------------------------------------------------------------------

  private join(...parts: (string | null)[]) {
    const known = parts.map(part => (part ?? '').replace(/\s+/g, ' ').trim()).filter(Boolean);
    return [...new Set(known)].join(', ');
  }

  /** One line for the geocoding service. */
  getText() {
    const { firstLine, city, state, postalCode, country } = this;
    return this.join(firstLine, city, state, postalCode, country?.getName() ?? null) || this.join(this.formatted);
  }

  /** One line for people, with the floor or the flat and without the country. */
  getSanitizedText() {
    const { firstLine, secondLine, city, state, postalCode, country, formatted } = this;
    if (!firstLine?.trim()) return this.join(formatted, secondLine);
    const isCodeLast = !country?.isoCode2 || NUMBER_FIRST.includes(country.isoCode2.toLowerCase());
    return isCodeLast || !postalCode || !city
      ? this.join(firstLine, secondLine, city, state, postalCode)
      : this.join(firstLine, secondLine, `${postalCode} ${city}`, state === city ? null : state);
  }

  isEquals(other: Address) {
    return (
      this.getText() === other.getText() &&
      (this.secondLine ?? '') === (other.secondLine ?? '') &&
      this.getLocation().toString() === other.getLocation().toString()
    );
  }

  // On the map ---------------------------------------------------------------------------------------------------------

  getLocation() {
    return new Location(this.latitude, this.longitude, this.accuracy);
  }

  setLocation({ latitude, longitude, accuracy }: Location) {
    Object.assign(this, { latitude, longitude, accuracy });
  }

  /** In kilometres; null when either place is unknown. */
  distanceFromLocation(latitude?: number | null, longitude?: number | null) {
    const isKnown = this.getLocation().hasLocation() && new Location(latitude, longitude).hasLocation();
    return isKnown ? earthDistanceKm(latitude, longitude, this.latitude, this.longitude) : null;
  }

  // From the geocoding service -----------------------------------------------------------------------------------------

  buildFromGoogleGeocodingComponents(components: readonly GeocodingComponent[]) {
    const find = (...types: string[]) =>
      types.map(type => components.find(component => component.types.includes(type))).find(Boolean);
    const isoCode2 = find('country')?.short_name.toLowerCase() ?? null;
    const isNumberFirst = NUMBER_FIRST.includes(isoCode2 ?? '');
    const [number, street] = [find('street_number')?.long_name, find('route')?.long_name];
    const region = find('administrative_area_level_1');
    this.firstLine = (isNumberFirst ? [number, street] : [street, number]).filter(Boolean).join(' ') || null;
    this.secondLine = find('subpremise')?.long_name ?? null;
    this.city = find('locality', 'postal_town', 'administrative_area_level_2')?.long_name ?? null;
    this.state = (isNumberFirst ? region?.short_name : region?.long_name) ?? null;
    this.postalCode = find('postal_code')?.long_name ?? null;
    this.sublocalities = components.filter(({ types }) => types.includes('sublocality')).map(part => part.long_name);
    this.country = isoCode2 ? new Country().deserialize({ isoCode2, name: find('country')?.long_name }) : null;
  }

  /** Takes from what was typed whatever the look-up did not find; the place on the map stays. */
  loadFallBackAddress(typed: Address) {
    this.firstLine ||= typed.firstLine;
    this.secondLine ||= typed.secondLine;
    this.city ||= typed.city;
    this.state ||= typed.state;
    this.postalCode ||= typed.postalCode;
    this.formatted ||= typed.formatted;
    this.country ??= typed.country;
    if (!this.sublocalities?.length) this.sublocalities = typed.sublocalities;
  }
}
