/*
 * Checks which settings set a name selects and how relative addresses become full ones.
 */
import { environmentName, resolveAddresses } from './environment-manager.service';
import settings from '../../../../settings.json';

it('falls back to the production set', () => {
  expect(['dev', 'test', 'prod', 'other', undefined].map(environmentName)).toEqual([
    'dev',
    'test',
    'prod',
    'prod',
    'prod',
  ]);
});

it('completes relative addresses, the socket with its own scheme', () => {
  // Only the leading `http` is swapped, so `https` turns into `wss`; the media address is already
  // complete and stays as it is.
  const set = { ...settings.prod, apiUrl: '/api/', wssUrl: '/stream/', mediaUrl1: 'https://media.test' };
  expect(resolveAddresses(set, 'https://app.test')).toMatchObject({
    apiUrl: 'https://app.test/api/',
    wssUrl: 'wss://app.test/stream/',
    mediaUrl1: 'https://media.test',
  });
});
