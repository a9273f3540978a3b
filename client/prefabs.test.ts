import { expect, test } from 'vitest';
import { assets, instantiate, Node, Prefab, type Bundle } from '#engine';
import list from '#generated/bundles.json';

const wait = <T>(load: (done: (error: Error | null, result?: T) => void) => void): Promise<T> =>
  new Promise((resolve, reject) => load((error, result) => (error ? reject(error) : resolve(result!))));

test.each(Object.keys(list))('every prefab in %s has what its classes bind', async (name) => {
  const bundle = await wait<Bundle>((done) => assets.loadBundle(name, {}, done));
  for (const { path } of bundle.getDir('/', Prefab)) {
    const made = await wait((done) => assets.load({ bundle: name, path, type: Prefab }, {}, null, done));
    expect(instantiate(made as Prefab), path).toBeInstanceOf(Node);
  }
});
