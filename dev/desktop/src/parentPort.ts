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
// With the application its workers are gone at once: none of their code runs any more.
process.on('disconnect', () => process.kill(process.pid, 'SIGKILL'));

Object.assign(process, { parentPort: port });
