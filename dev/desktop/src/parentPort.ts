// Loaded in a worker before its own code: gives it the port to the main process
// that it finds in Electron.
import { EventEmitter } from 'node:events';

const port = Object.assign(new EventEmitter(), {
  postMessage: (message: unknown) => void process.send?.(message),
});

// Messages wait in Node's own channel until somebody listens.
port.on('newListener', (event) => {
  if (event !== 'message' || port.listenerCount('message') > 0) return;
  process.on('message', (data) => port.emit('message', { data, ports: [] }));
});
// The worker of an application that is gone has nobody to work for.
process.on('disconnect', () => process.exit());

Object.assign(process, { parentPort: port });
