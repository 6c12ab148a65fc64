import tailwindcss from '@tailwindcss/vite';
import react from '@vitejs/plugin-react';
import { defineConfig, type Plugin } from 'vite';

export default defineConfig({
  root: import.meta.dirname,
  // The windows load the built page from a file, so every address in it is relative.
  base: './',
  plugins: [react(), tailwindcss(), liveReloadPolicy(), paintAfterTheme()],
  build: {
    outDir: '../dist/page',
    emptyOutDir: true,
    target: 'chrome140',
    modulePreload: { polyfill: false },
    // Fonts and pictures stay files: a page that inlines them loads them all at once.
    assetsInlineLimit: 0,
    // The PDF renderer and what it knows of other scripts are large, and loaded when first needed.
    chunkSizeWarningLimit: 2500,
  },
});

/** The development server injects inline scripts, which the page's own policy refuses. */
function liveReloadPolicy(): Plugin {
  return {
    name: 'tovrane:live-reload-policy',
    apply: 'serve',
    transformIndexHtml: (html) => html.replace("script-src 'self'", "$& 'unsafe-inline'"),
  };
}

/** Without it a window that opens at night flashes white before the script sets the theme. */
function paintAfterTheme(): Plugin {
  return {
    name: 'tovrane:paint-after-theme',
    transformIndexHtml: {
      order: 'post',
      handler: (html) => html.replace('<script type="module"', '$& blocking="render"'),
    },
  };
}
