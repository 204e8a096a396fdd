// A page needs ten to twenty small scripts, most of them blocks that other pages need too. To fetch these one after
// the other takes longer than all else that the page does, so the app fetches them ahead, once its start is over.

/** Fewer users don't make a script worth fetching for somebody who may never need it. */
const FEWEST_USERS = 3;
const MOST_SCRIPTS = 60;

const STATIC_IMPORT = /(?:from|import)\s*["`]\.\/([^"`]+)["`]/g;
const LAZY_IMPORT = /import\(["`]\.\/([^"`]+)["`]\)/g;

/**
 * The scripts that most pages and dialogs have in common, the most needed first.
 * @param scripts the text of each script of a build, by its name
 */
export function sharedScripts(scripts: ReadonlyMap<string, string>, main: string): string[] {
  const named = (name: string, pattern: RegExp) => [...(scripts.get(name) ?? '').matchAll(pattern)].map(([, to]) => to);
  const imports = new Map([...scripts.keys()].map((name) => [name, named(name, STATIC_IMPORT)]));
  const users = new Map<string, number>();
  for (const entry of new Set([...scripts.keys()].flatMap((name) => named(name, LAZY_IMPORT)))) {
    const needed = new Set([entry]);
    for (const name of needed) for (const next of imports.get(name) ?? []) needed.add(next);
    for (const name of needed) users.set(name, (users.get(name) ?? 0) + 1);
  }
  return [...users]
    .filter(([name, count]) => name !== main && count >= FEWEST_USERS)
    .sort(([, one], [, other]) => other - one)
    .slice(0, MOST_SCRIPTS)
    .map(([name]) => name);
}

/** Inside a template the links do nothing until the root view puts them into the document. */
export function withSharedCode(page: string, names: readonly string[]): string {
  if (!names.length) return page;
  const links = names.map((name) => `<link rel="modulepreload" href="${name}">`).join('');
  return page.replace('</body>', `<template id="shared-code">${links}</template></body>`);
}
