/*
 * Renders the world's seeds as one HTML page, a table for each group. The rows follow
 * `world.seeds`, but their last column is looked up in the live world, so it shows the present
 * state of a job or an account.
 */
import type { Seed, World } from '../state.ts';
import { userByUuid } from '../state.ts';
import { demoPassword } from './people.ts';

/**
 * Makes `<` into `&#60;`. Quotes stay as they are, so the result is for text between tags and not
 * for attribute values.
 */
export const escaped = (words: string): string => words.replace(/[&<>]/g, (sign) => `&#${sign.charCodeAt(0)};`);

/** A page for people: every account, job and load of the world by group, and what each shows. */
export function seedsPage(world: World): string {
  // A Set keeps the order of insertion, so the groups appear in the order in which they were
  // seeded.
  const groups = [...new Set(world.seeds.map(({ group }) => group))].map((group) => {
    const rows = world.seeds.filter((seed) => seed.group === group).map((seed) => cells(world, seed).map(escaped));
    const table = rows.map(([name, ...rest]) => `<tr><th>${name}</th><td>${rest.join('</td><td>')}</td></tr>`);
    return `<h2>${escaped(group)}</h2><table>${table.join('\n')}</table>`;
  });
  return `<!doctype html>
<html lang="en">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>Vendaro: accounts and jobs</title>
<style>
  body { font: 15px/1.4 system-ui, sans-serif; max-width: 64em; margin: 2em auto; padding: 0 1em }
  table { width: 100%; border-collapse: collapse }
  th, td { padding: 0.35em 1em 0.35em 0; border-top: 1px solid #ddd; text-align: left; vertical-align: top }
  th { width: 15em }
  td:last-child { width: 20em; color: #555 }
</style>
<h1>Accounts and jobs</h1>
<p>All have the password <code>${demoPassword}</code>. Once you are signed in, an address takes a job or a person by
name: <code>/?page=job_timeline_consumer_page/sofa</code>.</p>
${groups.join('\n')}
</html>`;
}

function cells(world: World, { kind, name, shows, key }: Seed): string[] {
  // Gives undefined for null and for anyone who isn't a seed, which is why a job leaves out such a
  // driver.
  const nameOf = (uuid: string | null | undefined) => world.seeds.find((seed) => seed.key === uuid)?.name;
  if (kind === 'person') {
    const user = userByUuid(world, key);
    return user ? [user.email, shows, `${user.firstName} ${user.lastName}, ${user.phone}`] : [name, shows, 'deleted'];
  }
  // A load's key is its numeric id written as a string, hence the conversion before comparing.
  if (kind === 'load') {
    return [name, shows, `load of ${nameOf(world.loads.find(({ id }) => String(id) === key)?.driverUuid)}`];
  }
  const job = world.jobs.find(({ uuid }) => uuid === key);
  if (!job) return [name, shows, 'deleted'];
  const driver = nameOf(job.driverUuid);
  return [name, shows, `job of ${nameOf(job.consumerUuid)}${driver ? ` with ${driver}` : ''}, PIN ${job.pin}`];
}
