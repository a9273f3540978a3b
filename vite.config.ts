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
  // Parsed as data they take half the memory that they would take as code.
  json: { stringify: true, namedExports: false },
  publicDir: 'generated/public',
  oxc: { jsx: { runtime: 'automatic', importSource: '#engine', development: false } },
  // One by one, 700 modules take many times as long to load.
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
    // A fresh clone on a build server has nothing to gain.
    experimental: { fsModuleCache: !process.env.CI, fsModuleCachePath: '.cache/tests' },
    // They end what hangs, also on a machine that is busy with other things.
    testTimeout: 300_000,
    hookTimeout: 300_000,
    expect: { poll: { timeout: 60_000 } },
  },
}));
