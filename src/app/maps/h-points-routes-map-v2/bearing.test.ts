/*
 * Checks the camera's bearing for the four quadrants, the four straight directions and a stretch
 * without length.
 */
import { driveBearing } from './bearing';

it.each([
  [-1, 1, 142],
  [1, -1, -40],
  [-1, -1, -140],
  [2, 1, 22],
  [-1, 0, 180],
  [0, 1, 90],
  [0, -1, -90],
  [1, 0, 0],
  [0, 0, 0],
])('turns the camera for %d north and %d east to %d', (latitude, longitude, bearing) => {
  expect(driveBearing({ latitude: 0, longitude: 0 }, { latitude, longitude })).toBe(bearing);
});
