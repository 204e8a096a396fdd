// What Angular's builder has no option for. It works on the folder of a finished build.
import { readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { type ChunkingContext, rolldown } from 'rolldown';

const LARGE_BYTES = 10_000;
const FEW_USERS = 10;

export async function quickenStart(folder: string): Promise<void> {
  await joinCommonCode(folder);
  joinStartFiles(folder);
  compileEarly(folder);
}

const scriptsIn = (folder: string) => readdirSync(folder).filter((name) => /^(main|chunk)\b.*\.js$/.test(name));

/**
 * The builder makes a file for each set of pages that share code, so that a page comes in twenty pieces. Here the
 * common ones become one file, which the app loads once, after its first screen.
 */
async function joinCommonCode(folder: string): Promise<void> {
  const scripts = scriptsIn(folder);
  const oldMain = scripts.find((name) => name.startsWith('main'))!;
  await using bundle = await rolldown({
    input: { main: join(folder, oldMain) },
    external: (name) => !name.endsWith('.js'),
    preserveEntrySignatures: 'allow-extension',
  });
  const { output } = await bundle.generate({
    entryFileNames: 'main-[hash].js',
    chunkFileNames: 'chunk-[hash].js',
    hashCharacters: 'base36',
    minify: { mangle: true, compress: false },
    codeSplitting: {
      groups: [
        { name: 'main', tags: ['$initial'] },
        { debugName: 'common', name: (file, all) => (bringsRareLoad(file, all) ? null : 'common'), minShareCount: 2 },
      ],
    },
  });
  for (const name of scripts) rmSync(join(folder, name));
  for (const file of output) if (file.type === 'chunk') writeFileSync(join(folder, file.fileName), file.code);
  edit(join(folder, 'index.html'), (page) => page.replace(oldMain, output[0].fileName));
}

/** What is large and seldom needed, such as a legal text or the signature pad, stays with the pages that need it. */
function bringsRareLoad(file: string, all: ChunkingContext, seen = new Set<string>()): boolean {
  if (seen.has(file)) return false;
  seen.add(file);
  const { code, importers, importedIds, isEntry } = all.getModuleInfo(file)!;
  if (isEntry) return false;
  const isRareLoad = !!code && code.length > LARGE_BYTES && importers.length < FEW_USERS;
  return isRareLoad || importedIds.some((imported) => bringsRareLoad(imported, all, seen));
}

/** Told so, the browser compiles a script beside the page while it still loads, not function by function when it runs. */
function compileEarly(folder: string): void {
  for (const name of scriptsIn(folder)) {
    edit(join(folder, name), (script) => `//# allFunctionsCalledOnLoad\n${script}`);
  }
}

/** The first screen waits for one file instead of three. */
function joinStartFiles(folder: string): void {
  edit(join(folder, 'index.html'), (page) => {
    const find = (tag: RegExp) => {
      const found = tag.exec(page);
      if (!found) throw new Error(`The build's index.html has no ${tag.source}.`);
      return { tag: found[0], file: join(folder, found[1]) };
    };
    const polyfills = find(/<script src="(polyfills[^"]+)" type="module"><\/script>/);
    const main = find(/<script src="(main[^"]+)" type="module">/);
    edit(main.file, (script) => `(()=>{${take(polyfills.file)}\n})();\n${script}`);
    return page
      .replace(polyfills.tag, '')
      .replace(/<link rel="stylesheet" href="([^"]+)">/, (_, name) => `<style>${take(join(folder, name))}</style>`);
  });
}

function edit(file: string, change: (text: string) => string): void {
  writeFileSync(file, change(readFileSync(file, 'utf8')));
}

function take(file: string): string {
  const text = readFileSync(file, 'utf8');
  rmSync(file);
  return text;
}
