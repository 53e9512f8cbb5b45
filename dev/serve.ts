import { createServer } from 'vite';
import { startSaveServer } from './saveServer';
import { buildTables } from './tables';

buildTables();
const server = await createServer({ server: { host: true } });
await server.listen();
startSaveServer(server.config.root);
console.log('\n  Twirlvale is ready:');
server.printUrls();
