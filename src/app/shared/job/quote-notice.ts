/**
 * Holds one fixed sentence for importers to show unchanged.
 */
export const quoteNotice =
  'Proccesing your quote for the best price and availability. You will be notified in a few minutes.';
