/*
 * Visits to the driver's end of a delivery: the timeline at the door, the proof by photo, PIN or
 * signature, and the finished job. Most open a timeline directly by its job. The signature page is
 * entered through the door's own flow, photo first and then the choice of proof.
 */
import { jobUuid } from '../../../backend/state.ts';
import { chooseProof, drawSignature, takeProofPhoto, timelineOf, trucker as who } from '../../steps/driving.ts';
import type { Phone } from '../../phone.ts';
import type { Step, Visit } from '../visit.ts';

const door = timelineOf('road-door');

/**
 * Stops after the photo, where chooseProof can take over.
 */
async function atTheDoor(phone: Phone): Promise<void> {
  await phone.goTo(door);
  await takeProofPhoto(phone);
}

/** The driver has added thirty items, each with a photo of the size that the app takes. */
const clearFlat: Step = (phone) =>
  phone.inApp(async (app, uuid) => {
    const photo = Object.assign(document.createElement('canvas'), { width: 853, height: 1280 });
    const context = photo.getContext('2d')!;
    // Squares of 20 pixels in 43 columns and 64 rows cover the photo: 64 rows make exactly 1280,
    // and 43 columns make 860, so the last one is cut at 853.
    for (let at = 0; at < 43 * 64; at++) {
      // The squared index makes neighbours differ in hue: 20 gives 400 % 360 = 40, and 21 gives
      // 81.
      context.fillStyle = `hsl(${at ** 2 % 360} 50% 50%)`;
      context.fillRect((at % 43) * 20, Math.floor(at / 43) * 20, 20, 20);
    }
    // The async callback yields thirty promises, so no upload waits for the one before it to
    // finish.
    const items = Array.from({ length: 30 }, async (_, place) => ({
      nameFromDriver: `Box ${place + 1}`,
      quantityFromDriver: 1,
      itemImageFromDriver: (await app.get('MediaService').dataUploadImage(photo)).path,
      isCollected: true,
    }));
    // The items are handed over together once every upload has a path; one failed upload rejects
    // the whole step.
    await app.get('DriverService').confirmationJobItemsValues(await Promise.all(items), uuid);
  }, jobUuid('road-contactless'));

export const visits: Visit[] = [
  { who, name: 'drop-off', address: door },
  {
    who,
    name: 'thirty photos',
    address: timelineOf('road-contactless'),
    before: clearFlat,
    drawn: 'tbody:not(:has(img:not(.picture)))',
    limit: 4.5,
  },
  { who, name: 'item photo', address: door, steps: (phone) => phone.tap('Photo: Three-seat sofa') },
  {
    who,
    name: 'proof',
    address: door,
    steps: async (phone) => {
      await takeProofPhoto(phone);
      await phone.tap('Confirm');
    },
  },
  { who, name: 'way station', address: timelineOf('road-station') },
  { who, name: 'completed', address: timelineOf('road-done') },
  { who, name: 'rated', address: timelineOf('road-rated') },
  { who, address: 'job_with_pin' },
  {
    who,
    address: 'job_with_sign',
    before: atTheDoor,
    open: (phone) => chooseProof(phone, 'WITH SIGN'),
    steps: drawSignature,
  },
];
