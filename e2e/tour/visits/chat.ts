/*
 * Describes visits to the chat of a job, the chat of a route's stops and the list of messages. The
 * job chat's address says nothing about job or receiver, so `chat` builds rows that first put both
 * into ChatService. The message list is filled beforehand too, through JobService. The long
 * conversation also has a timed step, in which a message comes in while the page is open.
 */
import { jobUuid, personUuid } from '../../../backend/state.ts';
import type { ChatParams } from '../../../src/app/core/models/screen-params.ts';
import type { Phone } from '../../phone.ts';
import type { Visit } from '../visit.ts';

const shipper = { name: 'shipper', role: 'consumer' } as const;
const trucker = { name: 'trucker', role: 'driver' } as const;
const helper = { name: 'helper', role: 'driver' } as const;
const routeDriver = { name: 'route-chat', role: 'driver' } as const;
const receiverUserUuid = personUuid('trucker');

/**
 * The job is given by its seed name and turned into an id here, which is why `params` leaves out
 * `jobUuid`.
 */
function chat(name: string, who: Visit['who'], job: string, params: Omit<ChatParams, 'jobUuid'>): Visit {
  const all: ChatParams = { jobUuid: jobUuid(job), ...params };
  const before = (phone: Phone) => phone.inApp((app, given) => void (app.get('ChatService').params = given), all);
  return { who, name, address: 'h-chat', before };
}

/**
 * Emits the event in the app's own WebSocketService, so no socket has to deliver it.
 */
async function liveMessage(phone: Phone): Promise<void> {
  const payload = { chatId: 1, body: 'Which gate?', sender: { uuid: receiverUserUuid, name: 'Tom Becker' } };
  const frame = { jobUuid: jobUuid('long-chat'), jobEvent: { payload } };
  await phone.inApp((app, given) => app.get('WebSocketService').envJobEventMessage.emit(given), frame);
  // `nth` counts from zero, so this waits for article 201. It shows the new message only if the
  // conversation had exactly 200 before.
  await phone.page.locator('article').nth(200).waitFor();
}

async function fillMessageList(phone: Phone): Promise<void> {
  await phone.inApp(async (app, uuid) => {
    // The reload has to end first, since the next call gets no data of its own and works on what
    // the service holds.
    await app.get('JobService').goReloadJobTimelineConsumerPage({ uuid });
    app.get('JobService').initMessagesArrayTimeline();
  }, jobUuid('road-assigned'));
}

export const visits: Visit[] = [
  chat('customer', shipper, 'road-assigned', { typeAppChat: 'consumer', receiverUserUuid }),
  chat('no driver', shipper, 'offer-today', { typeAppChat: 'consumer', receiverUserUuid: 'support' }),
  chat('driver', trucker, 'road-assigned', {
    typeAppChat: 'driver',
    receiverUserUuid: personUuid('shipper'),
    receiverHelpers: [{ uuid: personUuid('helper'), name: 'Helen Osei' }],
  }),
  chat('helper', helper, 'road-assigned', { typeAppChat: 'helper', receiverUserUuid }),
  chat('completed', shipper, 'road-done', { typeAppChat: 'consumer', jobStatus: 5 }),
  {
    ...chat('long', shipper, 'long-chat', { typeAppChat: 'consumer', receiverUserUuid }),
    limit: 1.0,
    drawn: 'article',
    // Leaves the focus in the input, so the message of the timed step arrives while the reader is
    // about to type.
    steps: ({ page }) => page.locator('chat-input input').click(),
    timed: { name: 'live message', limit: 0.2, step: liveMessage },
  },
  { who: routeDriver, name: 'stop', address: 'pylo-chat?loadKey=0&wpKey=1' },
  { who: routeDriver, name: 'no stop', address: 'pylo-chat' },
  { who: shipper, address: 'message-list', before: fillMessageList },
];
