import { defineConfig } from 'vite';
import { resources } from './dev/resources';

export default defineConfig({
  base: './',
  publicDir: 'page',
  plugins: [resources()],
  // Editors write data files while the game runs; a reload would throw away what stands on screen.
  server: { watch: { ignored: ['**/art/**', '**/res/**', '**/shots/**', '**/.cache/**'] } },
  // A resource that is not there has to be an error, not the page.
  appType: 'mpa',
  build: {
    target: 'es2022',
    chunkSizeWarningLimit: 2000,
    // The engine changes less often than the game: players' browsers keep it.
    rolldownOptions: {
      output: { codeSplitting: { groups: [{ name: 'engine', test: /[\\/](node_modules|engine)[\\/]/ }] } },
    },
  },
});
