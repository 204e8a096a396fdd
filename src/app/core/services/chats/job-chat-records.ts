import type { Json, User } from '../../models';

/** A message of a job's chat as the message list shows it. */
export interface ChatRecord {
  id: number;
  body: string;
  consumerDisplayName: string;
  senderProfileImagePath: string | null;
  senderUuid: string;
  roles: { name: string }[];
}

export const appPicture = 'assets/img/icon.png';

/** Reads a job event named "message", and likewise a live chat message, whose sender carries its own uuid and picture. */
export function chatRecord(event: Json, currentUser: User | undefined): ChatRecord {
  const payload: Json = event['payload'] ?? {};
  const sender: Json = payload['sender'] ?? {};
  const record: ChatRecord = {
    id: event['id'],
    body: payload['body'],
    consumerDisplayName: sender['name'],
    senderProfileImagePath: payload['senderProfileImagePath'] ?? sender['profileImage'] ?? null,
    senderUuid: payload['senderUuid'] ?? sender['uuid'],
    roles: sender['roles'] ?? [],
  };
  if (currentUser && record.senderUuid === currentUser.uuid) {
    record.senderProfileImagePath = currentUser.profileImage ?? null;
  } else if (record.roles.some((role) => role.name === 'admin')) {
    record.senderProfileImagePath = appPicture;
  }
  return record;
}

/** Support shows the app's own picture, which needs no download. */
export function hasAppPicture(record: ChatRecord): boolean {
  return record.senderProfileImagePath === appPicture;
}
