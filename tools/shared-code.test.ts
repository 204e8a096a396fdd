/*
 * Runs sharedScripts on a small made-up build, held in a map, whose main script lazily imports
 * three pages.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { sharedScripts } from './shared-code.ts';

test('what three pages need is fetched ahead, also through another script; pages and lazy libraries are not', () => {
  const scripts = new Map([
    ['main.js', 'import(`./a.js`);import(`./b.js`);import("./c.js")'],
    ['a.js', 'import{x}from"./main.js";import{y}from"./field.js";import"./rare.js"'],
    ['b.js', 'import{x}from"./main.js";import"./field.js";import"./rare.js"'],
    ['c.js', 'import{y}from"./field.js"'],
    ['field.js', 'import{x}from"./main.js";import{z}from"./forms.js";import(`./library.js`)'],
    ['forms.js', ''],
    ['rare.js', ''],
    ['library.js', ''],
  ]);
  // Both have three users, forms.js only through field.js; rare.js stops at two, library.js at
  // one, and main.js is left out by name.
  assert.deepEqual(sharedScripts(scripts, 'main.js'), ['field.js', 'forms.js']);
});
