/*
 * Keeps the open WebSockets of each channel and pushes JSON frames to them. A socket joins its
 * channel's set on connecting and leaves on closing, so several tabs of one user all get a frame.
 */
import websocket from '@fastify/websocket';
import type { FastifyInstance } from 'fastify';
import type { WebSocket } from 'ws';

/** The push-stream sockets, one channel for each user. */
export class Stream {
  private readonly channels = new Map<string, Set<WebSocket>>();
  /** Gets no frames. */
  skipped?: string;

  async register(app: FastifyInstance): Promise<void> {
    // The plugin has to be loaded before the route is declared, or `websocket: true` would have no
    // effect.
    await app.register(websocket);
    app.get<{ Params: { channel: string } }>('/api/stream/:channel', { websocket: true }, (socket, request) => {
      const { channel } = request.params;
      const sockets = this.channels.get(channel) ?? new Set();
      this.channels.set(channel, sockets.add(socket));
      // An error event without a listener would throw and could end the process; terminate leads
      // on to the close handler below.
      socket.on('error', () => socket.terminate());
      socket.on('close', () => {
        sockets.delete(socket);
        if (!sockets.size && this.channels.get(channel) === sockets) this.channels.delete(channel);
      });
    });
  }

  /** Sends one frame and tells how many sockets got it. */
  push(channel: string, data: unknown): number {
    if (channel === this.skipped) return 0;
    const sockets = this.channels.get(channel) ?? new Set();
    const frame = JSON.stringify({ data });
    for (const socket of sockets) socket.send(frame);
    return sockets.size;
  }

  /**
   * Leaves the map alone: each socket's close handler removes its entry, so `open` may list
   * channels a little longer.
   */
  closeAll(): void {
    for (const sockets of this.channels.values()) for (const socket of sockets) socket.close();
  }

  open(): { channel: string; sockets: number }[] {
    return [...this.channels].map(([channel, sockets]) => ({ channel, sockets: sockets.size }));
  }
}
