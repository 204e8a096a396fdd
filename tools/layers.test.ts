/*
 * Checks which folders of the app may import from which, by linting one-line sources that are
 * never written to disk. Each row of the table becomes a test of its own, which passes the import
 * to ESLint under a path below src/app and compares the outcome with the row's last value.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { ESLint } from 'eslint';
import { root } from './shared.ts';

const eslint = new ESLint({
  cwd: root,
  // With one rule left running, an error can't come from an unrelated one.
  ruleFilter: ({ ruleId }) => ruleId === '@typescript-eslint/no-restricted-imports',
  overrideConfig: { languageOptions: { parserOptions: { projectService: false } } },
});

const imports: [file: string, path: string, isAllowed: boolean][] = [
  ['platform/a.ts', '@core/models', false],
  ['platform/a.ts', '../core/models', false],
  ['platform/map/a.ts', '@shared/sizes', false],
  ['core/services/ui/a.ts', '@shared/sizes', false],
  ['core/services/ui/a.ts', '../../../shared/sizes', false],
  ['core/root/a.ts', '../../chat/routes', false],
  ['core/root/a.ts', '../../app-routes', false],
  ['shared/job/a.ts', '../../consumer/home/routes', false],
  ['shared/job/a.ts', '../../../app/driver/job/routes', false],
  ['chat/page/a.ts', '../../core/models', false],
  ['core/services/ui/a.ts', '@platform/time', true],
  ['core/services/ui/a.ts', '../drivers/driver.service', true],
  ['shared/job/a.ts', '@core/models', true],
  ['consumer/home/page/a.ts', '../../../maps/map', true],
];

for (const [file, path, isAllowed] of imports) {
  test(`lint ${isAllowed ? 'allows' : 'refuses'} ${path} in ${file}`, async () => {
    const [result] = await eslint.lintText(`import { a } from '${path}';`, { filePath: `src/app/${file}` });
    // A source that can't be parsed also raises errorCount and would pass for a refused import.
    assert.equal(result.fatalErrorCount, 0);
    assert.equal(result.errorCount === 0, isAllowed);
  });
}
