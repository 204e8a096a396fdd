import { type Card, type JobAddonLine, jobUuid } from '../../backend/state.ts';
import type { BackEnd } from '../back-end.ts';
import { callsOf } from '../calls.ts';

interface CustomerJob {
  jobData: { pin: number };
  startpointAddressId: number;
  paymentDetails: { jobAddons: JobAddonLine[] };
}

/** A customer without a phone: signs in and makes the calls of the customer's screens for one seeded job. */
export async function playCustomer(backEnd: BackEnd, jobName: string, customerName = 'shipper') {
  const uuid = jobUuid(jobName);
  const call = await callsOf(backEnd, customerName);

  // Not the timeline's path, so that rules and counts meant for the driver's phone don't meet these calls.
  const job = () => call<CustomerJob>('GET', `main/jobs/${uuid}`);
  const post = (name: string, body = {}) => call('POST', `main/jobs/${uuid}/event?type=${name}`, body);
  const answerContactless = (contactlessCloseId: number) =>
    call('POST', `main/auth-consumer/jobs/${uuid}/contactless-close-response`, { contactlessCloseId });

  return {
    pin: async () => String((await job()).jobData.pin),
    confirmItems: () => post('itemsConfirmedFromConsumer'),
    /** Pays all that are open, with the first saved card. */
    async payServices(): Promise<void> {
      const { paymentDetails, startpointAddressId } = await job();
      const open = paymentDetails.jobAddons.filter((line) => !line.isPaid && !line.rejectedByConsumer);
      const jobAddonIds = open.map((line) => line.jobAddonId);
      const [card] = await call<Card[]>('GET', 'main/user/cards');
      const payment = { jobAddonIds, pay_payment_token_id: card?.id, billingAddressId: startpointAddressId };
      const answer = await call<{ result: string }>('POST', `main/transactions/job/${uuid}/addons`, payment);
      if (answer.result !== 'success') throw new Error(`The services were not paid: ${JSON.stringify(answer)}`);
      await post('addonsPaid', { jobAddonIds });
    },
    rejectServices: () => post('addonsRejected'),
    /** It is the customer's phone that closes the job then. */
    async acceptContactless(): Promise<void> {
      await answerContactless(2);
      await post('jobCompleted');
    },
    rejectContactless: () => answerContactless(3),
    cancel: () => post('jobCanceled'),
    write: (message: string) => call('POST', `main/message/job/${uuid}`, { chatId: 1, message }),
  };
}
