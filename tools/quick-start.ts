// What Angular's builder has no option for. It works on the folder of a finished build.
import { readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

export function quickenStart(folder: string): void {
  joinStartFiles(folder);
  compileEarly(folder);
}

/** Told so, the browser compiles a script beside the page while it still loads, not function by function when it runs. */
function compileEarly(folder: string): void {
  for (const name of readdirSync(folder).filter((name) => /^(main|chunk)\b.*\.js$/.test(name))) {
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
