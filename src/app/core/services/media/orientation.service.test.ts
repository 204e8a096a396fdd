/*
 * Feeds hand-made sensor readings to the orientation service through a fake sensor and checks
 * which codes it emits.
 */
import { NgZone } from '@angular/core';
import { Device } from '@platform/device';
import { Acceleration, Motion } from '@platform/motion';
import { OrientationService } from './orientation.service';

it('tells how the phone is held, when that changes', () => {
  let read = (_reading: Acceleration) => {};
  const motion = { watch: (listener: typeof read) => (read = listener) } as unknown as Motion;
  const zone = { run: (action: () => void) => action() } as NgZone;
  const service = new OrientationService(motion, { isAndroid: true } as Device, zone);
  const codes: number[] = [];
  service.envIdOrientation.subscribe((code) => codes.push(code));

  service.goSensorOrientation();
  // By turns: 0, 1, 1 again, two skipped because |z| is above 6, then 2. The last x of 7 isn't
  // above 7, so it counts as upright.
  for (const [x, z] of [
    [3, 0],
    [8, 2],
    [9, -2],
    [0, 7],
    [0, -7],
    [-8, 0],
    [7, 0],
  ]) {
    read({ x, y: 0, z });
  }
  expect(codes).toEqual([0, 1, 2, 0]);
});
