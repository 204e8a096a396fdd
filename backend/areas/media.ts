/*
 * Takes picture uploads as multipart forms, holds them in world.media and hands them out again
 * under two server paths. The upload routes all store through one function, which returns the path
 * to ask for later. A download looks for a stored upload first and then for a drawn picture of
 * that name.
 */
import type { FastifyInstance, FastifyReply } from 'fastify';
import { picture } from '../data/pictures.ts';
import { receiptText } from '../data/catalogue.ts';
import type { Backend, Call } from '../http.ts';
import { refuse, routes, whole } from '../http.ts';
import { newUuid } from '../state.ts';

/**
 * The keys are the folder names in the download routes. The sizes affect drawn pictures only; an
 * upload is sent as it was stored, whatever the folder.
 */
const sizes: Record<string, number> = { get: 480, thumbnail300: 300, thumbnail: 120 };
const accepted = /^image\/(jpeg|png|webp)$/;

/** Photo uploads, and the two media servers that hand the pictures out. */
export function media(app: FastifyInstance, backend: Backend): void {
  const main = routes(app, backend, '/api/main/');
  for (const [path, access] of [
    ['media', 'signed-in'],
    ['media-register', 'open'],
  ] as const) {
    main.post(path, async (call) => whole({ path: await keep(call) }), access);
  }
  for (const [path, access] of [
    ['media-ocr', 'signed-in'],
    ['media-ocr-register', 'open'],
  ] as const) {
    // The OCR text is the same for each picture. An upload that is refused ends the request before
    // this answer is built.
    main.post(path, async (call) => whole({ path: await keep(call), OCRResults: receiptText }), access);
  }
  routes(app, backend, '/api/route/').post('media', async (call) => whole({ path: await keep(call) }));

  for (const server of ['media1', 'media2']) {
    const download = routes(app, backend, `/api/${server}/media/`);
    for (const [folder, size] of Object.entries(sizes)) {
      download.get(`${folder}/:file`, ({ world, params, reply }) => {
        const file = params['file'] ?? '';
        const stored = world.media.get(file) ?? drawn(file, size);
        // refuse does not return, so stored is present on the next line.
        if (!stored) refuse(404, `There is no picture ${file}`);
        return send(reply, stored);
      });
    }
  }

  app.get<{ Params: { file: string } }>('/api/news/pictures/:file', (request, reply) => {
    const stored = drawn(request.params.file, sizes['get']!);
    return stored ? send(reply, stored) : reply.status(404).send();
  });
}

function drawn(file: string, size: number) {
  const bytes = picture(file, size);
  return bytes && { type: 'image/png', bytes };
}

const send = (reply: FastifyReply, { type, bytes }: { type: string; bytes: Buffer }) =>
  reply.header('content-type', type).header('x-content-type-options', 'nosniff').send(bytes);

/**
 * The checks run from the form to the part to its type, and nothing is stored until the last has
 * passed. The form field has to be named 'binary'.
 */
async function keep({ world, request }: Call): Promise<string> {
  if (!request.isMultipart()) refuse(422, 'Send the picture as multipart form data.');
  const part = await request.file();
  if (part?.fieldname !== 'binary') refuse(422, 'The picture is missing.');
  if (!accepted.test(part.mimetype)) refuse(422, 'Only pictures can be stored.');
  const bytes = await part.toBuffer();
  // The extension is cut from the type, so image/jpeg gives .jpeg and not .jpg.
  const file = `${newUuid()}.${part.mimetype.slice('image/'.length)}`;
  world.media.set(file, { type: part.mimetype, bytes });
  // The path leaves out the server: a client puts /api/media1 or /api/media2 in front of it to
  // reach the download route.
  return `/media/get/${file}`;
}
