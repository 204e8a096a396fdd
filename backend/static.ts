/*
 * Answers GET requests from a build folder, falling back to index.html so that the app's own
 * router can handle addresses that are no files. Text formats are compressed on first request and
 * kept in memory, by encoding, change time and path.
 */
import { readFile, stat } from 'node:fs/promises';
import { extname, join, resolve, sep } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';
import type { FastifyInstance } from 'fastify';

const types: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.ico': 'image/x-icon',
  '.woff2': 'font/woff2',
  '.woff': 'font/woff',
  '.wasm': 'application/wasm',
  '.txt': 'text/plain; charset=utf-8',
};
const compressed = new Set(['.html', '.js', '.css', '.json', '.svg', '.wasm', '.txt']);
/** To set up the large window takes much longer than to pack a small script. */
const windowBits = (bytes: Buffer) => (bytes.length < 2 ** 16 ? 16 : constants.BROTLI_DEFAULT_WINDOW);
const packers = {
  br: (bytes: Buffer) =>
    promisify(brotliCompress)(bytes, {
      params: { [constants.BROTLI_PARAM_QUALITY]: 9, [constants.BROTLI_PARAM_LGWIN]: windowBits(bytes) },
    }),
  gzip: (bytes: Buffer) => promisify(gzip)(bytes),
};

/** Serves a production build: its files as they are, index.html for every other address. */
export function serveApp(app: FastifyInstance, folder: string): void {
  const root = resolve(folder);
  // Holds promises, not finished buffers, so requests that arrive while a file is being packed
  // share the same work.
  const packed = new Map<string, Promise<Buffer>>();

  app.get('/*', async (request, reply) => {
    const path = decodeURIComponent(request.url.split('?')[0] ?? '/');
    // An unknown API path gets a plain 404 here; index.html would look like a successful answer.
    if (path.startsWith('/api/') || path.startsWith('/control/')) return reply.callNotFound();

    const wanted = resolve(join(root, path));
    // The path has to lie below the root, so `/` itself is no file and leads to index.html.
    const isFile = wanted.startsWith(root + sep) && (await stat(wanted).catch(() => null))?.isFile();
    // A missing `/old.js` gets a 404, since a browser cannot run HTML as a script, while
    // `/jobs/12` gets index.html.
    if (!isFile && extname(path)) return reply.status(404).send({ message: `No file ${path}` });
    const file = isFile ? wanted : join(root, 'index.html');
    const type = extname(file);

    // A name such as `index-B4x9Qz7L.js` changes with its content and may be cached for a year;
    // `index.html` has to be checked again each time.
    const isHashed = /[-.][0-9A-Za-z]{8,}\.\w+$/.test(file);
    reply.header('cache-control', isHashed ? 'public, max-age=31536000, immutable' : 'no-cache');
    reply.header('content-type', types[type] ?? 'application/octet-stream');
    const accepted = request.headers['accept-encoding'] ?? '';
    const encoding = accepted.includes('br') ? 'br' : accepted.includes('gzip') ? 'gzip' : null;
    if (!encoding || !compressed.has(type)) return readFile(file);

    const changed = (await stat(file)).mtimeMs;
    // A rebuilt file has a new change time and so a new key, which keeps old bytes from being
    // served.
    const key = `${encoding} ${changed} ${file}`;
    if (!packed.has(key)) packed.set(key, readFile(file).then(packers[encoding]));
    reply.header('content-encoding', encoding).header('vary', 'accept-encoding');
    return packed.get(key);
  });
}
