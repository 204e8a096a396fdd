/*
 * Builds the back end as one Fastify app around a single mutable `backend` object, which holds the
 * seeded world, the push stream and the timers. The control routes and the areas get that object,
 * and a reset swaps the world inside it, so handlers have to read `backend.world` afresh instead
 * of keeping a reference.
 */
import cors from '@fastify/cors';
import multipart from '@fastify/multipart';
import Fastify, { type FastifyInstance } from 'fastify';
import { account } from './areas/account.ts';
import { chat } from './areas/chat.ts';
import { devices } from './areas/devices.ts';
import { drivers } from './areas/drivers.ts';
import { earnings } from './areas/earnings.ts';
import { jobs } from './areas/jobs.ts';
import { maps } from './areas/maps.ts';
import { media } from './areas/media.ts';
import { news } from './areas/news.ts';
import { payments } from './areas/payments.ts';
import { profile } from './areas/profile.ts';
import { retailRoutes } from './areas/routes.ts';
import { steps } from './areas/steps.ts';
import { vehicles } from './areas/vehicles.ts';
import { setClock } from './clock.ts';
import { control } from './control.ts';
import { type Backend, answerErrors } from './http.ts';
import { seedWorld } from './seeding/worlds.ts';
import { serveApp } from './static.ts';
import { Stream } from './stream.ts';

/** Each area of the API registers its own paths; a new one is a file in `areas/` and its name here. */
const areas = [
  account,
  profile,
  devices,
  drivers,
  earnings,
  vehicles,
  media,
  news,
  maps,
  jobs,
  steps,
  payments,
  chat,
  retailRoutes,
];

export interface BackendOptions {
  /** Name of a seeded world, "demo" unless told. */
  world?: string;
  /** Folder of a production build of the app to serve as well. */
  staticDir?: string;
  log?: (line: string) => void;
}

/**
 * Returns the app without listening, so the caller can open a port or inject requests. An unknown
 * world name makes the promise reject.
 */
export async function createBackend(options: BackendOptions = {}): Promise<FastifyInstance> {
  const log = options.log ?? console.log;
  // The body limit stays above the 15 MB allowed for one uploaded file, leaving room for the rest
  // of the form. Fastify's default of 100 characters for a path parameter is raised to 500; a
  // longer one would not match its route.
  const app = Fastify({ forceCloseConnections: true, bodyLimit: 20_000_000, routerOptions: { maxParamLength: 500 } });
  const stream = new Stream();
  const timers = new Set<NodeJS.Timeout>();
  const stopTimers = () => {
    for (const timer of timers) clearTimeout(timer);
    timers.clear();
  };

  setClock();
  const backend: Backend & { reset: (world?: string) => void } = {
    world: seedWorld(options.world ?? 'demo'),
    stream,
    log,
    later(milliseconds, work) {
      const timer = setTimeout(() => {
        // A timer leaves the set before its work runs, so the set holds just those still pending.
        timers.delete(timer);
        work();
      }, milliseconds);
      timers.add(timer);
    },
    reset(name = backend.world.name) {
      // Seeding comes first because it throws on an unknown name, and then the old world, its
      // timers and its sockets stay as they were. Without a name the current world is seeded
      // again.
      backend.world = seedWorld(name);
      stopTimers();
      stream.closeAll();
    },
  };

  acceptAnyJson(app);
  answerErrors(app, log);
  await app.register(cors, {
    origin: [/^(https?|capacitor):\/\/(localhost|127\.0\.0\.1|\[::1\])(:\d+)?$/],
    methods: ['GET', 'POST', 'PUT', 'DELETE'],
    maxAge: 600,
  });
  await app.register(multipart, { limits: { fileSize: 15_000_000 } });
  await stream.register(app);
  control(app, backend);
  for (const area of areas) area(app, backend);
  if (options.staticDir) serveApp(app, options.staticDir);
  // A pending timer would keep the process alive and run its work after the app has closed.
  app.addHook('onClose', async () => stopTimers());
  return app;
}

/** The app names JSON as its content type on every call, those without a body too. */
function acceptAnyJson(app: FastifyInstance): void {
  // Fastify's own JSON parser answers an empty body with an error; this one hands the route null.
  app.removeContentTypeParser('application/json');
  app.addContentTypeParser('application/json', { parseAs: 'string' }, (_request, body, done) => {
    try {
      done(null, body ? JSON.parse(String(body)) : null);
    } catch {
      // The error from JSON.parse carries no statusCode, so a new one with 400 marks the fault as
      // the caller's.
      done(Object.assign(new Error('The body is not JSON.'), { statusCode: 400 }));
    }
  });
}
