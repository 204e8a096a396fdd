import { inject } from '@angular/core';
import type { Job } from '@core/models';
import { ChatService } from '@core/services/jobs/chat.service';
import { AppService } from '@core/services/ui/app.service';

/** For a field of a page: opens the consumer's chat with a job's driver, or with support while it has none. */
export function consumerChatOpener(): (job: Pick<Job, 'uuid'> & Partial<Job>) => Promise<unknown> {
  const chatService = inject(ChatService);
  const appService = inject(AppService);
  return (job) => {
    const receiverUserUuid = job.driverUuid || job.driver?.uuid || 'support';
    chatService.params = { jobUuid: job.uuid, receiverUserUuid, typeAppChat: 'consumer' };
    return appService.goRoute(['h-chat']);
  };
}
