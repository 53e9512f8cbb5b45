import { defineConfig } from 'vite';
import { resources } from './dev/resources';

export default defineConfig({
  base: './',
  publicDir: 'page',
  plugins: [resources()],
  // Editors write data files while the game runs; a reload would throw away what stands on screen.
  server: { watch: { ignored: ['**/art/**', '**/res/**', '**/shots/**', '**/.cache/**'] } },
  build: { target: 'es2022', chunkSizeWarningLimit: 2000 },
});
