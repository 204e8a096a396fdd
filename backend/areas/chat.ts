/*
 * Stores the messages of a job and brings them to the other party, who may be the consumer, the
 * driver, the helper or support. Each route first finds the job through `jobOf`; then `chatsOf`
 * tells which conversations the user may use and `receiverOf` who is at the other end. A new
 * message passes through `send`, which has `addMessage` store it and note it in the job's history,
 * and then pushes a frame to the receiver. Support is no stored user, so it gets no frames.
 */
import type { FastifyInstance } from 'fastify';
import { utc } from '../clock.ts';
import type { Backend, Call } from '../http.ts';
import { number, refuse, routes, text } from '../http.ts';
import { addEvent } from '../jobs/events.ts';
import { chatsOf, receiverOf } from '../jobs/parts.ts';
import type { Job, Message, World } from '../state.ts';
import { nextId, userByUuid } from '../state.ts';
import { ownJob } from './jobs.ts';

/**
 * Shown for a party whose uuid belongs to no user. It must keep the same fields as the result of
 * `partyOf`, because `live` takes its type from here.
 */
const support = { uuid: 'support', firstName: 'Vendaro', lastName: 'Support', profileImage: '', gender: 'other' };
const answerTime = 3000;

/**
 * Only the parties of the job get in. A driver to whom the job is merely offered is refused, since
 * 'any' is not among the parts.
 */
const jobOf = (call: Call): Job => ownJob(call, 'consumer', 'driver', 'helper');

/** The conversations of a job. */
export function chat(app: FastifyInstance, backend: Backend): void {
  const main = routes(app, backend, '/api/main/');

  main.get('jobs/:uuid/messages', (call) => {
    const job = jobOf(call);
    // Builds pairs of id and conversation, so that the answer is a record such as { 1: { chatId:
    // 1, messages: [...] } }. A conversation without messages yields no pair and is left out.
    const chats = chatsOf(job, call.user).flatMap((chatId) => {
      const messages = call.world.messages.filter((one) => one.jobUuid === job.uuid && one.chatId === chatId);
      return messages.length ? [[chatId, { chatId, messages: messages.map((one) => stored(call.world, one)) }]] : [];
    });
    return Object.fromEntries(chats);
  });

  main.post('message/job/:uuid', (call) => {
    const job = jobOf(call);
    // A missing id becomes 0, which then has to pass the same membership test as a given one.
    const chatId = number(call.body['chatId']) ?? 0;
    const body = text(call.body['message']).trim();
    if (!body) refuse(422, 'The message is empty.');
    if (!chatsOf(job, call.user).includes(chatId)) refuse(403, 'This is the conversation of somebody else.');
    // Who gets it follows from the conversation, whatever the app names.
    const receiverUuid =
      receiverOf(job, chatId, call.user.uuid) ??
      refuse(409, `This job has no ${chatId === 1 ? 'driver' : 'helper'} yet.`);
    const message = send(backend, job, { chatId, body, senderUuid: call.user.uuid, receiverUuid });
    // The automatic answer goes the opposite way: support sends it, and the sender of the question
    // receives it. It comes later by a frame, after this request has been answered.
    if (receiverUuid === 'support') {
      backend.later(answerTime, () => {
        const answer = 'Thank you for your message. We look into it and come back to you here.';
        send(backend, job, { chatId, body: answer, senderUuid: 'support', receiverUuid: message.senderUuid });
      });
    }
    return stored(call.world, message);
  });

  main.post('message/job/:uuid/mark-is-read', (call) => {
    const job = jobOf(call);
    const chatId = number(call.body['chatId']);
    // Without `readUntil`, everything up to now counts as read. The times are compared as text, so
    // a given one must have the format that `utc` writes.
    const until = text(call.body['readUntil']) || utc();
    // Takes only unread messages addressed to this user. A repeated request finds none and so
    // sends no frames.
    const read = call.world.messages.filter(
      (one) =>
        one.jobUuid === job.uuid &&
        one.chatId === chatId &&
        one.receiverUuid === call.user.uuid &&
        !one.isRead &&
        one.created_at <= until,
    );
    for (const message of read) message.isRead = true;
    // The set makes it one frame for each sender, however many messages were read.
    for (const uuid of new Set(read.map((one) => one.senderUuid))) {
      const sender = userByUuid(call.world, uuid);
      if (sender) backend.stream.push(sender.channelId, { type: 6101, jobUuid: job.uuid, chatId });
    }
  });
}

/** Support writes without having been asked. */
export function writeAsSupport(backend: Backend, job: Job, chatId: number, body: string): void {
  const receiverUuid = receiverOf(job, chatId, 'support') ?? refuse(400, 'Support has nobody in that conversation.');
  send(backend, job, { chatId, body, senderUuid: 'support', receiverUuid });
}

function send(
  backend: Backend,
  job: Job,
  given: Pick<Message, 'chatId' | 'body' | 'senderUuid' | 'receiverUuid'>,
): Message {
  const message = addMessage(backend.world, job, given);
  const receiver = userByUuid(backend.world, message.receiverUuid);
  if (receiver) {
    // `addMessage` has just put the event of this message at the end of the list, so the last one
    // is the right one. Nothing may add another event in between.
    const { id, name, created_at } = job.events.at(-1)!;
    const jobEvent = { id, name, created_at, payload: live(backend.world, message) };
    backend.stream.push(receiver.channelId, { type: 6100, jobUuid: job.uuid, jobEvent });
  }
  return message;
}

/** Stores a message, and the step by which it shows in the job's history. */
export function addMessage(
  world: World,
  job: Job,
  given: Pick<Message, 'chatId' | 'body' | 'senderUuid' | 'receiverUuid'> & Partial<Message>,
): Message {
  const now = utc();
  // `given` is spread last, so a caller can set its own id, times or read mark over these
  // defaults.
  const message = { id: nextId(world), jobUuid: job.uuid, isRead: false, created_at: now, updated_at: now, ...given };
  world.messages.push(message);
  const { sender } = live(world, message);
  // The event takes the message's own time, so a message with an earlier `created_at` gets the
  // same time in the history.
  addEvent(
    world,
    job,
    'message',
    {
      body: message.body,
      chatId: message.chatId,
      sender: { ...sender, roles: [{ name: sender.uuid === 'support' ? 'admin' : 'consumer' }] },
      senderUuid: sender.uuid,
      senderProfileImagePath: sender.profileImage,
    },
    message.created_at,
  );
  return message;
}

/**
 * Copies just these fields, which keeps the rest of the user, the password among it, out of the
 * answers.
 */
function partyOf(world: World, uuid: string) {
  const user = userByUuid(world, uuid);
  if (!user) return support;
  const { firstName, lastName, profileImage, gender } = user;
  return { uuid, firstName, lastName, profileImage, gender };
}

function stored(world: World, { body, isRead, chatId, created_at, updated_at, ...message }: Message) {
  const [sender, receiver] = [partyOf(world, message.senderUuid), partyOf(world, message.receiverUuid)];
  return { body, isRead, chatId, sender, receiver, created_at, updated_at };
}

/** Frames carry one name for each party instead of two. */
function live(world: World, message: Message) {
  // 'Ann' and 'Lee' become the one field `name` with 'Ann Lee'.
  const named = ({ firstName, lastName, ...rest }: typeof support) => ({ ...rest, name: `${firstName} ${lastName}` });
  const { sender, receiver, ...rest } = stored(world, message);
  return { ...rest, sender: named(sender), receiver: named(receiver) };
}
