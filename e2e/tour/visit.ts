import { globSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import type { Person, Phone } from '../phone.ts';

export type Step = (phone: Phone) => Promise<unknown>;

/** A row of a table in visits/: one look at a page, a tab or a layer. */
export interface Visit {
  who: Person | null;
  /** The path with its parameters, and a query. This page is on top when the picture is taken. */
  address: string;
  /** Tells several visits of one page apart. */
  name?: string;
  /** Before the page opens: fills a service, or goes to where `open` begins. */
  before?: Step;
  /** Opens the page by a tap, instead of by its address. */
  open?: Step;
  /** On the open page: taps the way to a tab or layer. */
  steps?: Step;
  /** For the bench: "tap to drawn" as a part of the empty page's start, where it is not the usual one. */
  limit?: number;
  /** For the bench: a selector for the page's first words, where they come after others or lie under a loader. */
  drawn?: string;
  /** For the bench: something that is done after the steps, and is timed until its promise ends. */
  timed?: { name: string; step: Step; limit?: number };
}

export interface NamedVisit extends Visit {
  /** "table/page" or "table/page--name", which also names its pictures. */
  title: string;
}

export const nobody = null;
export const customer: Person = { name: 'customer', role: 'consumer' };
export const driver: Person = { name: 'driver', role: 'driver' };

export const pathOf = ({ address }: Visit): string => address.split('?')[0];

/** The rows of all tables whose title has one of the words; without words, all. */
export async function findVisits(words: readonly string[] = []): Promise<NamedVisit[]> {
  const folder = join(import.meta.dirname, 'visits');
  const all = new Map<string, NamedVisit>();
  for (const file of globSync('**/*.ts', { cwd: folder }).sort()) {
    const { visits } = (await import(pathToFileURL(join(folder, file)).href)) as { visits?: Visit[] };
    const table = file.replace(/\.ts$/, '').replaceAll('\\', '/');
    for (const visit of visits ?? []) {
      const name = visit.name ? `--${visit.name.replace(/\W+/g, '-')}` : '';
      const title = `${table}/${pathOf(visit).split('/')[0] || 'first'}${name}`;
      if (all.has(title)) throw new Error(`Two visits are called ${title}: give one of them a name.`);
      all.set(title, { ...visit, title });
    }
  }
  const fits = (title: string) => words.some((word) => title.toLowerCase().includes(word.toLowerCase()));
  return [...all.values()].filter(({ title }) => !words.length || fits(title));
}

/** Starts the app as the visitor and does all that comes before the page. */
export async function prepare(phone: Phone, { who, before }: Visit): Promise<void> {
  await phone.startAs(who);
  if (!before) return;
  await before(phone);
  await phone.rest();
}

/** The one tap that brings the page. The first page comes with the start. */
export async function open(phone: Phone, visit: Visit): Promise<void> {
  if (visit.open) await visit.open(phone);
  else if (visit.address) await phone.goTo(visit.address);
}

/** From the opened page to what the visit is about. */
export async function arrive(phone: Phone, { steps }: Visit): Promise<void> {
  await phone.rest();
  if (!steps) return;
  await steps(phone);
  await phone.rest();
}
