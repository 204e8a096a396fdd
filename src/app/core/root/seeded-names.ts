import { Injector } from '@angular/core';
import { PAGE_ROUTES } from '@platform/page-stack';

type Uuids = Partial<Record<string, string>>;

/**
 * In development and tests: the path with the uuids of the local back end's jobs and people in place of their names.
 * Only where the route wants a uuid, since "driver" is a role as well as a person.
 */
export async function withSeededUuids(path: string, injector: Injector): Promise<string> {
  const parts = path.split('/');
  const patterns = injector.get(PAGE_ROUTES).map((route) => route.path.split('/'));
  const pattern = patterns.find((one) => one[0] === parts[0] && one.length === parts.length) ?? [];
  if (!pattern.some((part) => part.startsWith(':uuid'))) return path;

  const { jobs, people }: Record<string, Uuids | undefined> = await fetch('/control/names')
    .then((answer) => answer.json())
    .catch(() => ({})); // A real back end knows no names.
  const uuidsFor = (part: string) => (part === ':uuidDriver' ? people : part.startsWith(':uuid') ? jobs : undefined);
  return pattern.map((part, index) => uuidsFor(part)?.[parts[index]] ?? parts[index]).join('/');
}
