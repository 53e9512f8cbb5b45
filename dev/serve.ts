import type { AddressInfo } from 'node:net';
import { createServer } from 'vite';
import { startSaveServer } from './saveServer';
import { buildTables } from './tables';

buildTables();
const server = await createServer({ server: { host: true } }).catch((error: Error) => {
  // Settings that are wrong say so in one line, which Node would bury.
  console.error(error.stack);
  process.exit(1);
});
await server.listen();
startSaveServer(server.config.root, (server.httpServer!.address() as AddressInfo).port);
console.log('\n  Twirlvale is ready:');
server.printUrls();
