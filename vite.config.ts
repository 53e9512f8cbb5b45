import { defineConfig, normalizePath } from 'vite';
import { resources } from './dev/resources.ts';
import { sdkSettings } from './dev/sdkSettings.ts';

const ENGINE = normalizePath(`${import.meta.dirname}/engine/`);
const isEngine = (file: string) => file.includes('node_modules') || normalizePath(file).startsWith(ENGINE);

export default defineConfig({
  base: './',
  publicDir: 'page',
  plugins: [sdkSettings(), resources()],
  // Editors write data files while the game runs; a reload would throw away what stands on screen.
  server: { watch: { ignored: ['**/art/**', '**/res/**', '**/shots/**', '**/.cache/**'] } },
  // All libraries by name: one found while a page is open would make the server pack them anew and lose the page.
  optimizeDeps: {
    noDiscovery: true,
    include: [
      '@tweenjs/tween.js',
      'fflate',
      'pixi.js',
      'three',
      'three.quarks',
      'three/examples/jsm/libs/meshopt_decoder.module.js',
      'three/examples/jsm/loaders/GLTFLoader.js',
    ],
  },
  // A resource that is not there has to be an error, not the page.
  appType: 'mpa',
  build: {
    target: ['chrome80', 'safari15'],
    // The libraries' licences ask for their notices in every copy.
    license: { fileName: 'licenses.md' },
    chunkSizeWarningLimit: 2000,
    // The engine changes less often than the game: players' browsers keep it.
    rolldownOptions: {
      // On a busy machine it would complain of slow plugins.
      checks: { pluginTimings: false },
      // Shorter code: no field here stands in the place of a getter, and nothing of the page is `document.all`.
      transform: { assumptions: { setPublicClassFields: true, noDocumentAll: true } },
      output: { codeSplitting: { groups: [{ name: 'engine', test: isEngine }] } },
    },
  },
});
