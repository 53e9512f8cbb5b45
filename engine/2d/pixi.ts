/** The one door to PixiJS: it loads and works in Node too. */

// First: PixiJS looks at its surroundings while it loads.
import './headless';

import { CanvasTextMetrics, DOMAdapter } from 'pixi.js';
import { hasPage, headlessAdapter } from './headless';

if (!hasPage) DOMAdapter.set(headlessAdapter);

// Lines are as high as a Chinese sign, so that texts stand in the middle of what they label.
CanvasTextMetrics.METRICS_STRING = '国';
CanvasTextMetrics.BASELINE_SYMBOL = '';

export * from 'pixi.js';
