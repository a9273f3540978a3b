// Serves the built client and the local game server, and prints the address to open.
import { createServer } from 'node:http';
import sirv from 'sirv';

const files = sirv('dist/client', { single: true });
const server = createServer((request, response) => files(request, response));
server.listen(5173, '127.0.0.1', () => console.log('http://127.0.0.1:5173'));
