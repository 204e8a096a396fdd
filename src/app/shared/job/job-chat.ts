import { inject } from '@angular/core';
import type { ChatParams, Job } from '@core/models';
import { ChatService } from '@core/services/chats/chat.service';
import { AppService } from '@core/services/ui/app.service';

/** For a field of a page: opens the consumer's chat with a job's driver, or with support while it has none. */
export function consumerChatOpener(): (job: Pick<Job, 'uuid'> & Partial<Job>) => Promise<unknown> {
  const open = chatOpener();
  return (job) => {
    const receiverUserUuid = job.driverUuid || job.driver?.uuid || 'support';
    return open({ jobUuid: job.uuid, receiverUserUuid, typeAppChat: 'consumer' });
  };
}

/** The driver's chat with a job's customer, or with support where it has none, and with its helpers. */
export function driverChatOpener(): (job: Job) => Promise<unknown> {
  const open = chatOpener();
  return (job) => {
    const receiverUserUuid = job.consumer?.uuid || 'support';
    return open({ jobUuid: job.uuid, receiverUserUuid, receiverHelpers: job.helpers, typeAppChat: 'driver' });
  };
}

/** The same for a job that is over, whose chat goes by its status and names no receiver. */
export function pastJobChatOpener(): (job: Job, role: 'consumer' | 'driver') => Promise<unknown> {
  const open = chatOpener();
  return (job, typeAppChat) => open({ jobUuid: job.uuid, typeAppChat, jobStatus: job.status?.id });
}

/** A helper's chat with the job's driver. */
export function helperChatOpener(): (job: Job) => Promise<unknown> {
  const open = chatOpener();
  return (job) => open({ jobUuid: job.uuid, receiverUserUuid: job.driver?.uuid, typeAppChat: 'helper' });
}

function chatOpener(): (params: ChatParams) => Promise<unknown> {
  const chatService = inject(ChatService);
  const appService = inject(AppService);
  return (params) => {
    chatService.params = params;
    return appService.goRoute(['h-chat']);
  };
}
