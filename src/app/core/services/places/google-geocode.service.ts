/*
 * Asks the map web services for places and routes, and calculates distances and bearings itself.
 * Requests to those services go through one private method, which adds the key, throws on a server
 * failure and parses the text; the public methods then pick out the part they need or reduce a
 * route to a summary. Finding the user's state chains several services: the phone's position, the
 * geocoder and the list of served states. The class keeps no results between calls, so the same
 * question is sent again each time.
 */
import { Injectable } from '@angular/core';
import { HttpRequests } from '@platform/http';
import { EnvironmentManagerService } from '../../environment/environment-manager.service';
import type { Json, State } from '../../models';
import { AppService } from '../ui/app.service';
import { UserService } from '../session/user.service';

export interface LatLng {
  lat: number;
  lng: number;
}

/**
 * The shape in which the phone's position arrives; the map answers use `LatLng` instead. `pair`
 * and `latLngText` turn the two into the same "latitude,longitude" text.
 */
export interface Coordinates {
  latitude: number;
  longitude: number;
}

export interface AddressComponent {
  long_name: string;
  short_name: string;
  types: string[];
}

/** What the geocoder and the place details know of a place; only what the app reads. */
export interface GeocodeResult {
  address_components: AddressComponent[];
  formatted_address?: string;
  name?: string;
  geometry?: { location: LatLng };
  place_id?: string;
  openingHours?: unknown;
}

export interface PlacePrediction {
  description: string;
  place_id: string;
  [key: string]: unknown;
}

export interface TextValue {
  text: string;
  value: number;
}

export interface DirectionStep {
  html_instructions?: string;
  /** Missing for plain stretches. */
  maneuver?: string;
  distance?: TextValue;
  duration?: TextValue;
}

export type TrafficModel = 'optimistic' | 'pessimistic';

/**
 * The fields are null where the answer lacks them. `durationInTraffic` is left out altogether by
 * `hitDirectionsAPIV2`.
 */
export interface RouteSummary {
  encodedPolylinePoints: string | null;
  northEastBounds: LatLng | null;
  southWestBounds: LatLng | null;
  steps: DirectionStep[] | null;
  duration: TextValue | null;
  distance: TextValue | null;
  durationInTraffic?: TextValue | null;
}

/** The map web services: they see neither the app's headers nor its token. */
@Injectable({ providedIn: 'root' })
export class GoogleGeocodeService {
  constructor(
    readonly envService: EnvironmentManagerService,
    readonly appService: AppService,
    readonly userService: UserService,
    private readonly requests: HttpRequests,
  ) {}

  async getTimezone(position: Coordinates): Promise<unknown> {
    const answer = await this.ask('timezone/json', { location: pair(position) }, { timestamp: 0, language: 'en' });
    return answer['results'] || undefined;
  }

  /**
   * An empty list is truthy and comes back as it is, so a caller must tell "nothing found" ([])
   * from an answer without results (undefined).
   */
  async searchForAddress(address: string): Promise<GeocodeResult[] | undefined> {
    return (await this.ask('geocode/json', { address }, { language: 'en' }))['results'] || undefined;
  }

  async searchForLocation(position: Coordinates): Promise<GeocodeResult[] | undefined> {
    return (await this.ask('geocode/json', { latlng: pair(position) }, { language: 'en' }))['results'] || undefined;
  }

  async placeAutocompleteRequests(input: string): Promise<PlacePrediction[] | undefined> {
    return (await this.ask('place/autocomplete/json', { input }, { language: 'en' }))['predictions'] || undefined;
  }

  /**
   * Hands over the whole answer, unlike the searches: the place is under `result`, which may be
   * missing.
   */
  async placeGetDetails(place_id: string): Promise<{ result?: GeocodeResult }> {
    return this.ask('place/details/json', { place_id }, { language: 'en' });
  }

  /** The way by car in the traffic of the next minutes; null when there is none. */
  async hitDirectionsAPI(
    from: LatLng,
    to: LatLng,
    trafficModel: TrafficModel = 'optimistic',
  ): Promise<RouteSummary | null> {
    const answer = await this.ask('directions/json', {
      origin: latLngText(from),
      destination: latLngText(to),
      travelMode: 'DRIVING',
      provideRouteAlternatives: false,
      unitSystem: 'IMPERIAL',
      departure_time: Math.floor(Date.now() / 1000) + 300,
      traffic_model: trafficModel,
    });
    const route: Json | undefined = answer['routes']?.[0];
    return route
      ? { ...routeSummary(route), durationInTraffic: route['legs']?.[0]?.duration_in_traffic ?? null }
      : null;
  }

  /** The way through all stops; a summary of nulls when there is none. */
  async hitDirectionsAPIV2(from: LatLng, to: LatLng, wayPoints: LatLng[]): Promise<RouteSummary> {
    const answer = await this.ask('directions/json', {
      origin: latLngText(from),
      destination: latLngText(to),
      waypoints: wayPoints.map(latLngText).join('|'),
    });
    return routeSummary(answer['routes'][0] ?? {});
  }

  /**
   * Where several types are given, their order is the order of preference: a locality wins over a
   * sublocality, wherever the two stand in the result.
   */
  getAddressComponents(result: GeocodeResult) {
    const find = (...types: string[]) => this.findAddressComponentArr(result, types);
    return {
      subpremise: find('subpremise'),
      premise: find('premise'),
      streetNumber: find('street_number'),
      route: find('route'),
      neighborhood: find('neighborhood'),
      sublocality: find('sublocality'),
      town: find('postal_town'),
      city: find('locality', 'sublocality', 'administrative_area_level_3'),
      state: find('administrative_area_level_1', 'administrative_area_level_2'),
      country: find('country'),
      postalCode: find('postal_code'),
      poBox: find('postal_code_suffix'),
      openingHours: result.openingHours,
    };
  }

  /**
   * A result without components gives undefined, but the result itself must exist: passing the
   * first entry of an empty list throws.
   */
  findAddressComponent(result: GeocodeResult, type: string): AddressComponent | undefined {
    return result.address_components?.find((component) => component.types.includes(type));
  }

  findAddressComponentArr(result: GeocodeResult, types: string[]): AddressComponent | undefined {
    // The outer list is the types, not the components, and that is what makes the earlier type
    // win.
    return types.map((type) => this.findAddressComponent(result, type)).find(Boolean);
  }

  /**
   * Stricter than the `state` of `getAddressComponents`: only the first result counts, and the
   * type must be among the first two of its component. Gives an empty string when nothing fits.
   */
  getState(results: GeocodeResult[]): string {
    return mainComponent(results, 'administrative_area_level_1');
  }

  getCity(results: GeocodeResult[]): string {
    return mainComponent(results, 'locality');
  }

  /** The served state that the phone is in: null when its place is unknown, nothing when it is in no served state. */
  async getMeState(): Promise<State | null | undefined> {
    try {
      const position = await this.appService.getLocateMe();
      // Without a position no request is made, and the null falls through to the next line.
      const results = position && (await this.searchForLocation(position));
      if (!results) return null;
      const { state } = this.getAddressComponents(results[0]);
      if (!state) return null;
      const states = await this.userService.getStates();
      // Either the short or the long name is enough for a match, such as "AZ" or "Arizona".
      return states.find(({ postalCode, name }) => postalCode === state.short_name || name === state.long_name);
    } catch {
      // Failed requests end here too, as does an empty list of results, so undefined does not
      // prove that the phone is outside the served states.
      return undefined;
    }
  }

  /** Metres. */
  getDistanse([one, other]: [LatLng, LatLng]): number {
    return this.distanceBetweenTwoPoints2({
      latitudeFrom: one.lat,
      longitudeFrom: one.lng,
      latitudeTo: other.lat,
      longitudeTo: other.lng,
    });
  }

  /** Far enough apart for a marker to move. */
  isLimitDistanse(points: [LatLng, LatLng]): boolean {
    return this.getDistanse(points) > 30;
  }

  /** Degrees from north, clockwise; good enough over the length of a street. */
  getBearingV2([from, to]: [LatLng, LatLng]): number {
    // The longitude goes first so that the angle counts from north, not from east. Results run
    // from -180 to 180: one degree north and one east gives 45, due west gives -90.
    return (180 / Math.PI) * Math.atan2(to.lng - from.lng, to.lat - from.lat);
  }

  deg2rad(value: number): number {
    return (value * Math.PI) / 180;
  }

  /** Metres along the great circle. */
  distanceBetweenTwoPoints2(way: {
    latitudeFrom: number;
    longitudeFrom: number;
    latitudeTo: number;
    longitudeTo: number;
  }): number {
    const [from, to] = [this.deg2rad(way.latitudeFrom), this.deg2rad(way.latitudeTo)];
    const halfLongitude = this.deg2rad(way.longitudeTo - way.longitudeFrom) / 2;
    // The haversine formula: the square of half the straight chord between the points on a sphere
    // of radius 1. It stays exact for points that lie close together.
    const chord = Math.sin((to - from) / 2) ** 2 + Math.cos(from) * Math.cos(to) * Math.sin(halfLongitude) ** 2;
    // Rounding can lift the root slightly above 1 for opposite points, and `asin` would then give
    // NaN. One degree of latitude comes out at about 111,195 metres.
    return 2 * 6_371_000 * Math.asin(Math.min(1, Math.sqrt(chord)));
  }

  /** The key stands between the two groups of parameters. */
  private async ask(
    path: string,
    question: Record<string, unknown>,
    rest: Record<string, unknown> = {},
  ): Promise<Json> {
    const { googleMapsUrl, googleMapsApiKey } = this.envService.env;
    const query = new URLSearchParams();
    // The order of the spreads is the order in the URL. Values are written with `String`, so an
    // undefined one would be sent as the word "undefined".
    for (const [name, value] of Object.entries({ ...question, key: googleMapsApiKey, ...rest })) {
      query.append(name, String(value));
    }
    const { status, text } = await this.requests.send({ method: 'GET', url: `${googleMapsUrl}${path}?${query}` });
    // Read as an answer, a server's failure would say "there is no route", and no map would ask again.
    if (status >= 500) throw new Error(`The map service has failed (${status}).`);
    // Statuses below 500 are parsed like a success, so a refused request reaches the callers as an
    // answer that lacks the expected fields. Text that is not JSON throws.
    return JSON.parse(text);
  }
}

function pair({ latitude, longitude }: Coordinates): string {
  return `${latitude},${longitude}`;
}

function latLngText({ lat, lng }: LatLng): string {
  return `${lat},${lng}`;
}

function mainComponent(results: GeocodeResult[], type: string): string {
  const components = results[0]?.address_components ?? [];
  // Types of ['political', 'region', 'administrative_area_level_1'] do not match
  // administrative_area_level_1, because it comes third.
  return components.find(({ types }) => types.slice(0, 2).includes(type))?.long_name ?? '';
}

function routeSummary(route: Json): RouteSummary {
  // The empty leg lets a route without legs, or the empty route of `hitDirectionsAPIV2`, end in
  // nulls instead of throwing.
  const leg: Json = route['legs']?.[0] ?? {};
  return {
    encodedPolylinePoints: route['overview_polyline']?.points ?? null,
    northEastBounds: route['bounds']?.northeast ?? null,
    southWestBounds: route['bounds']?.southwest ?? null,
    steps: leg['steps'] ?? null,
    duration: leg['duration'] ?? null,
    distance: leg['distance'] ?? null,
  };
}
