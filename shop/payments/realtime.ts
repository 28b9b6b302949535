/*
 * Keeps the open sockets, each with its world and channels, and passes published events to the
 * subscribers in the same world. The world is fixed by the cookie at connection, while channels
 * are added as subscriptions arrive.
 */
import { randomInt } from 'node:crypto';
import type { Server } from 'node:http';

import { type WebSocket, WebSocketServer } from 'ws';

import { type World, worldName, worldOf } from '../world';

const listeners = new Map<WebSocket, { world: World; channels: Set<string> }>();

/**
 * The data is JSON within JSON, so the receiver parses twice. An undefined channel drops out of
 * the message.
 */
const send = (socket: WebSocket, event: string, data: unknown, channel?: string) =>
  socket.send(JSON.stringify({ event, channel, data: JSON.stringify(data) }));

/** As much of a realtime server as a public channel needs. A test can steer "realtime" to fail. */
export function serveRealtime(server: Server): void {
  new WebSocketServer({ server }).on('connection', (socket, request) => {
    const world = worldOf(worldName(request.headers.cookie));
    const channels = new Set<string>();
    // The map shares this very set with the message handler, so later subscriptions are visible to
    // `publish`.
    listeners.set(socket, { world, channels });
    socket.on('close', () => listeners.delete(socket));
    socket.on('message', (message: Buffer) => {
      const { event, data } = JSON.parse(message.toString()) as { event: string; data: { channel: string } };
      if (event === 'pusher:ping') send(socket, 'pusher:pong', {});
      // Other events return before `take` is reached. A failed subscription gets no reply and adds
      // no channel.
      if (event !== 'pusher:subscribe' || world.steering.take('realtime')?.fail) return;
      channels.add(data.channel);
      send(socket, 'pusher_internal:subscription_succeeded', {}, data.channel);
    });
    send(socket, 'pusher:connection_established', { socket_id: `1.${randomInt(1e9)}`, activity_timeout: 30 });
  });
}

export function publish(world: World, channel: string, event: string, data: unknown): void {
  for (const [socket, listener] of listeners) {
    if (listener.world === world && listener.channels.has(channel)) send(socket, event, data, channel);
  }
}
