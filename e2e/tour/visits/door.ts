import { chooseProof, drawSignature, takeProofPhoto, timelineOf, trucker as who } from '../../steps/driving.ts';
import type { Phone } from '../../phone.ts';
import type { Visit } from '../visit.ts';

const door = timelineOf('road-door');

async function atTheDoor(phone: Phone): Promise<void> {
  await phone.goTo(door);
  await takeProofPhoto(phone);
}

export const visits: Visit[] = [
  { who, name: 'drop-off', address: door },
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
