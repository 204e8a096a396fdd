// What Angular's builder has no option for. It works on the folder of a finished build.
import { readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { rolldown } from 'rolldown';

/** Code that this many pages and dialogs need is common. */
const COMMON_FROM = 4;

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
        { name: 'common', minShareCount: COMMON_FROM },
      ],
    },
  });
  for (const name of scripts) rmSync(join(folder, name));
  for (const file of output) if (file.type === 'chunk') writeFileSync(join(folder, file.fileName), file.code);
  edit(join(folder, 'index.html'), (page) => page.replace(oldMain, output[0].fileName));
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
