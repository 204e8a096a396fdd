/*
 * Starts the backend from the command line, prints the address it listens on, and closes it on a
 * stop signal.
 */
import { parseArgs } from 'node:util';
import type { FastifyInstance } from 'fastify';
import { createBackend } from './server.ts';

const { values } = parseArgs({
  options: { port: { type: 'string' }, world: { type: 'string' }, static: { type: 'string' } },
});

const app = await createBackend({ world: values.world, staticDir: values.static });
const port = await listen(app, Number(values.port ?? 3100));
console.log(`listening http://127.0.0.1:${port}`);
// A second signal of the same kind meets no handler and ends the process at once, even if closing
// hangs.
for (const signal of ['SIGINT', 'SIGTERM'] as const)
  process.once(signal, () => void app.close().then(() => process.exit()));

/** Takes the next free port when the wanted one is busy. */
async function listen(server: FastifyInstance, wanted: number): Promise<number> {
  for (let port = wanted; ; port++) {
    try {
      await server.listen({ host: '127.0.0.1', port });
      const address = server.server.address();
      // Asks the server, since a wanted port of 0 lets the system choose.
      return typeof address === 'object' && address ? address.port : port;
    } catch (error) {
      const busy = (error as NodeJS.ErrnoException).code === 'EADDRINUSE';
      // Starting from 3100, the last try is 3150. Errors other than a busy port are thrown at
      // once.
      if (!busy || port >= wanted + 50 || port >= 65_535) throw error;
    }
  }
}
