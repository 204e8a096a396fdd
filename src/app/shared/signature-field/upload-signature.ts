import type { UploadAnswer } from '@core/services/media/media.service';
import { FeedbackNotifier } from '@core/services/ui/feedback-notifier';

/** The path of a signature that is on its way up. Without one, as after a refusal, the user has been warned. */
export async function signaturePath(upload: Promise<UploadAnswer>): Promise<string | undefined> {
  const answer = await upload.catch(() => undefined);
  if (!answer?.path) new FeedbackNotifier().warning('The signature could not be uploaded. Please try again.');
  return answer?.path;
}
