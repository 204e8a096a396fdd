/*
 * Gives AddressStep the title, the next route and the step's points for each end of the job; its
 * keys are the values that addressType can have.
 */
import { stepPoints } from '../h-create-job-footer/h-create-job-footer.component';

export const addressStepConfig = {
  from: {
    title: 'SELECT A PICK-UP ADDRESS',
    routeValues: { routArr: ['adr_to_consumer_create_job'], animatedType: 'slide', clearHistory: false },
    pointsPage: stepPoints(4, 6),
  },
  to: {
    title: 'SELECT A DROP-UP ADDRESS',
    routeValues: { routArr: ['summary_consumer_create_job'], animatedType: 'slide', clearHistory: false },
    pointsPage: stepPoints(5, 6),
  },
} as const;
