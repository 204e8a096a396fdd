/*
 * Sets the lint rules for the app, its templates, the end-to-end tests and the tools, and guards
 * the layering of src/app. The import rules are built from strings: folder names are joined into
 * regular expressions, which importsOf and below wrap into config objects. ESLint applies the
 * objects in order and a later one wins for the same file and rule, so exceptions and narrower
 * folders have to follow the general entries.
 */
import eslint from '@eslint/js';
import angular from 'angular-eslint';
import rxjs from 'eslint-plugin-rxjs-angular-x';
import { defineConfig } from 'eslint/config';
import typescript from 'typescript-eslint';

/**
 * These names are spliced into regular expressions as alternatives. A new feature folder has to be
 * added here, or platform, core and shared could import from it unnoticed.
 */
const features = 'access|maps|consumer|driver|payment|chat|legal|routes-edition|account';

/** Every way to write a path that climbs to src/app. */
const upTo = '(\\./)?(\\.\\./)+(src/)?(app/)?';
/**
 * What no layer may import, shared included. The pattern in below wants a slash or the end after
 * the name, so '../driver/x' is reported while '../drivers/x' is not.
 */
const aboveAll = `${features}|app-routes|app\\.module|dev-hooks`;

const byAlias = { regex: `^${upTo}(platform|core|shared)/`, message: 'Say @platform/…, @core/… or @shared/….' };

/**
 * A later setting of a rule replaces the options of an earlier one instead of adding to them. That
 * is why byAlias is put into each call: without it, the entry for core would lift the ban on
 * relative paths that importsOf('*') had set there. Tests are exempt from both.
 */
const importsOf = (folder, ...patterns) => ({
  files: [`src/app/${folder}/**/*.ts`],
  ignores: ['**/*.test.ts'],
  rules: { '@typescript-eslint/no-restricted-imports': ['error', { patterns: [byAlias, ...patterns] }] },
});

/** A layer may import only from those below it. Code that loads later, through import(), is free. */
const below = (layer, forbidden) =>
  importsOf(layer, { regex: `^(@|${upTo})(${forbidden})(/|$)`, message: `${layer} imports nothing from there.` });

/**
 * The call importsOf('*') covers the folders of src/app and must stand before the three calls of
 * below, whose stricter patterns take its place in platform, core and shared. Likewise the block
 * for tests comes after the one for src, whose timer ban and syntax rule it switches off.
 */
export default defineConfig(
  { ignores: ['dist', 'www', 'android', 'ios', '.angular', 'coverage', 'test-results', 'playwright-report'] },
  {
    files: ['**/*.ts'],
    extends: [eslint.configs.recommended, typescript.configs.recommended, typescript.configs.stylistic],
    languageOptions: { parserOptions: { projectService: true, tsconfigRootDir: import.meta.dirname } },
    rules: {
      '@typescript-eslint/no-empty-function': 'off',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
      '@typescript-eslint/only-throw-error': 'off',
    },
  },
  {
    files: ['src/**/*.ts'],
    extends: [angular.configs.tsRecommended],
    plugins: { 'rxjs-angular-x': rxjs },
    processor: angular.processInlineTemplates,
    rules: {
      '@angular-eslint/component-class-suffix': 'off',
      '@angular-eslint/no-output-native': 'off',
      '@angular-eslint/no-output-on-prefix': 'off',
      '@angular-eslint/prefer-inject': 'off',
      '@angular-eslint/prefer-on-push-component-change-detection': 'off',
      '@angular-eslint/prefer-standalone': 'off',
      'no-restricted-globals': ['error', 'setTimeout', 'setInterval'],
      'no-restricted-syntax': [
        'error',
        {
          message: 'Say changeDetection: ChangeDetectionStrategy.Eager.',
          selector:
            "CallExpression[callee.name='Component'] > ObjectExpression:not(:has(Property[key.name='changeDetection'][value.property.name='Eager']))",
        },
      ],
      'rxjs-angular-x/prefer-takeuntil': [
        'error',
        { alias: ['takeUntilDestroyed'], checkDestroy: false, checkDecorators: ['Component', 'Directive'] },
      ],
    },
  },
  // Node runs these files as they are, and can only leave types out.
  {
    files: ['e2e/**/*.ts', 'tools/**/*.ts'],
    rules: {
      '@typescript-eslint/consistent-type-imports': ['error', { disallowTypeAnnotations: false }],
      '@typescript-eslint/parameter-properties': 'error',
    },
  },
  // Playwright reads from the pattern which fixtures a function wants.
  { files: ['e2e/**/*.ts'], rules: { 'no-empty-pattern': 'off' } },
  {
    files: ['src/**/*.test.ts', 'src/testing/**'],
    rules: { 'no-restricted-globals': 'off', 'no-restricted-syntax': 'off' },
  },
  {
    files: ['src/**/*.html'],
    extends: [angular.configs.templateRecommended, angular.configs.templateAccessibility],
    rules: {
      '@angular-eslint/template/label-has-associated-control': ['error', { controlComponents: ['h-check-box'] }],
      'no-restricted-syntax': [
        'error',
        {
          message: 'Say color: Angular drops a style that is not CSS.',
          selector: "[name='h-button'] > [name='style']",
        },
      ],
    },
  },
  importsOf('*'),
  below('platform', `core|shared|${aboveAll}`),
  below('core', `shared|${aboveAll}`),
  below('shared', aboveAll),
);
