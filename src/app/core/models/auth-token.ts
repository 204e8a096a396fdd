import type { Json } from './json';

/** Renewed this long before the back end would refuse it. */
const EXPIRY_MARGIN_S = 10;

export class AuthToken {
  token_type: string | null;
  expires_in: number;
  access_token: string | null;
  refresh_token: string | null;
  expires_in_data: Date;

  constructor(json: Json = {}) {
    this.token_type = json['token_type'] ?? null;
    this.expires_in = Number(json['expires_in'] ?? null);
    this.access_token = json['access_token'] ?? null;
    this.refresh_token = json['refresh_token'] ?? null;
    const expiry = json['expires_in_data'];
    // A stored token keeps the expiry it was given when it was fresh.
    this.expires_in_data = new Date(expiry || Date.now() + (this.expires_in - EXPIRY_MARGIN_S) * 1000);
  }
}
