import { defineConfig } from 'vitest/config';
import { art } from './tools/art.ts';
import { borders, loadsWith } from './tools/bundles.ts';
import { localServer } from './tools/local-server.ts';
import { protocol } from './tools/protocol.ts';
import { site } from './tools/site.ts';
import { testCache } from './tools/test-cache.ts';

export default defineConfig(({ command, isSsrBuild }) => ({
  logLevel: command === 'build' ? 'warn' : 'info',
  plugins: [protocol(), art(), borders(), site(), localServer(), testCache()],
  // JSON that is parsed as data takes half as much memory as code.
  json: { stringify: true, namedExports: false },
  publicDir: 'generated/public',
  oxc: { jsx: { runtime: 'automatic', importSource: '#engine', development: false } },
  // Loading 700 separate modules would take many times as long.
  experimental: { bundledDev: command === 'serve' && !process.env.VITEST },
  server: { watch: { ignored: ['**/.cache/**', '**/.data/**', '**/dist/**'] } },
  build: {
    target: 'es2022',
    outDir: 'dist/client',
    emptyOutDir: false,
    copyPublicDir: false,
    reportCompressedSize: false,
    chunkSizeWarningLimit: 4000,
    rolldownOptions: {
      output: {
        keepNames: true,
        ...(!isSsrBuild && {
          codeSplitting: { includeDependenciesRecursively: false, groups: [{ name: loadsWith, debugName: 'bundles' }] },
        }),
      },
    },
  },
  test: {
    include: ['{engine,protocol,client,assets,art,server,tools,e2e}/**/*.test.{ts,tsx}'],
    pool: 'threads',
    setupFiles: ['tools/test-setup.ts'],
    // A build server starts with a fresh clone, so the cache would be useless.
    experimental: { fsModuleCache: !process.env.CI, fsModuleCachePath: '.cache/tests' },
    // Only for tests that hang; long enough for a busy machine.
    testTimeout: 300_000,
    hookTimeout: 300_000,
    expect: { poll: { timeout: 60_000 } },
  },
}));
