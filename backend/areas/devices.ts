/*
 * Keeps one entry for each piece of hardware, held by whoever registered it last, and logs the
 * failures that the app reports.
 */
import type { FastifyInstance } from 'fastify';
import type { Backend } from '../http.ts';
import { refuse, routes, text } from '../http.ts';

/** Devices that get push messages, and the failures that the app reports. */
export function devices(app: FastifyInstance, backend: Backend): void {
  const main = routes(app, backend, '/api/main/');

  main.post('devices/register', ({ world, user, body }) => {
    const hardwareUuid = text(body['hardwareUuid']);
    if (!text(body['uuid']) || !hardwareUuid) refuse(422, 'A device needs uuid and hardwareUuid.');
    // `oldHardwareUuid` lets a device whose id has changed replace its former entry, also when
    // that belonged to another user.
    const former = [hardwareUuid, text(body['oldHardwareUuid'])];
    world.devices = world.devices.filter((device) => !former.includes(device.hardwareUuid));
    // The body is spread first, so it can't override the owner or the checked ids.
    world.devices.push({ ...body, uuid: text(body['uuid']), hardwareUuid, userUuid: user.uuid });
  });

  main.post('error-logs-app', ({ body }) => report(body));
  main.post('error-logs-app-notoken', ({ body }) => report(body), 'open');

  function report(body: Record<string, unknown>): void {
    backend.log(`the app reports a failure: ${text(body['method'])} ${text(body['url']).split('?')[0]}`);
  }
}
