import type { Job, JobAddonLine } from '../../models';

/** To a whole number, halves up, also those that binary fractions leave just short, as 1.005 × 100. */
export function roundHalfUp(value: number): number {
  return Math.round(Number(value.toPrecision(14)));
}

/** Dollars, which may come as text, in whole cents; 0 for what is no amount. */
export function toCents(amount: unknown): number {
  return roundHalfUp(Number(amount) * 100) || 0;
}

/** The extra services that count on the invoice: all that the consumer has not refused. */
export function chargedLines(job: Job | null | undefined): JobAddonLine[] {
  return job?.paymentDetails?.jobAddons?.filter((line) => !line.rejectedByConsumer) ?? [];
}

/** The extra services that are neither paid nor refused, and their sum in dollars. */
export function openLines(job: Job | null | undefined): { lines: JobAddonLine[]; total: number } {
  const lines = chargedLines(job).filter((line) => !line.isPaid);
  return { lines, total: sumOf(lines.map((line) => line.total)) };
}

/** Whether the job shows all these extra services as paid. They go by their lines: several can be of one kind. */
export function arePaid(job: Job, lineIds: readonly number[] = []): boolean {
  const lines = job.paymentDetails?.jobAddons ?? [];
  return lineIds.length > 0 && lineIds.every((id) => lines.some((line) => line.id === id && line.isPaid));
}

/** Adds dollars without what binary fractions would leave over. */
export function sumOf(amounts: readonly unknown[]): number {
  return amounts.reduce<number>((cents, amount) => cents + toCents(amount), 0) / 100;
}
