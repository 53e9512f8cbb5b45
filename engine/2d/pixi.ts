/** The one door to PixiJS: it loads and works in Node too. */

// First: PixiJS looks at its surroundings while it loads.
import './headless';

import { DOMAdapter } from 'pixi.js';
import { hasPage, headlessAdapter } from './headless';

if (!hasPage) DOMAdapter.set(headlessAdapter);

export * from 'pixi.js';
