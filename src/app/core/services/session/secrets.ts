const SECRETS = new Set([
  'password',
  'currentPassword',
  'newPassword',
  'pay_cc_number',
  'pay_cvv',
  'pin',
  'ssn',
  'ein',
  'licenses',
  // A picture's path is enough to fetch it.
  'mediaMilitaryIdPaths',
  'driverConsentSign',
  'registrationSign',
  'bankAccount',
  'bankAccounts',
  'accountNumber',
  'routingNumber',
  'access_token',
  'refresh_token',
  'accessToken',
  'refreshToken',
]);

/** JSON text of a record without what must stay out of logs, however deep it lies. */
export function loggable(record: unknown): string {
  return JSON.stringify(record, (key, value) => (SECRETS.has(key) ? undefined : value));
}
