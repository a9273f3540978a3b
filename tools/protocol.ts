import protobuf from 'protobufjs';
import type { Plugin } from 'vite';

/** Turns each message schema into the JSON that the light protobuf runtime reads. */
export const protocol = (): Plugin => ({
  name: 'protocol',
  transform(source, id) {
    if (!id.endsWith('.proto')) return null;
    const { root } = protobuf.parse(source, { keepCase: true });
    return { code: `export default ${JSON.stringify(root.toJSON())}`, map: null, moduleType: 'js' };
  },
});
