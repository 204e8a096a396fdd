import { Injectable } from '@angular/core';

/** Opens websockets; its own class so that tests can hand out sockets that they steer. */
@Injectable({ providedIn: 'root' })
export class Sockets {
  open(url: string): WebSocket {
    return new WebSocket(url);
  }
}
